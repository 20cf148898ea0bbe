import { appendFileSync, mkdirSync, renameSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { redact } from './redact';

const CRASH_LOG_FILE = 'crash.log';
const CRASH_LOG_ROTATED = 'crash.1.log';
const CRASH_LOG_MAX_BYTES = 262_144;
const CRASH_ENTRY_MAX_CHARS = 8192;

export interface CrashEntry {
  kind: string;
  /** The kind of process that crashed. */
  process: string;
  version: string;
  at: number;
  details?: Readonly<Record<string, unknown>>;
  message?: string;
  stack?: string;
}

let playerNames: string[] = [];

/** Sets the user's names, which are removed from the log. */
export function setCrashRedactNames(names: readonly string[]): void {
  playerNames = names.map((name) => name.trim()).filter((name) => name.length >= 3);
}

export const scrubCrashText = (text: string): string => redact(text, { playerNames });

/**
 * Appends to the crash log, which users can attach to a report. Writes synchronously, because the
 * process may be about to end. Never throws.
 */
export function appendCrashLog(
  folder: string,
  entry: CrashEntry,
  maxBytes = CRASH_LOG_MAX_BYTES,
): void {
  try {
    mkdirSync(folder, { recursive: true });
    const file = join(folder, CRASH_LOG_FILE);
    const size = statSync(file, { throwIfNoEntry: false })?.size ?? 0;
    if (size >= maxBytes) makeRoom(file, join(folder, CRASH_LOG_ROTATED));
    appendFileSync(file, formatCrashEntry(entry));
  } catch {}
}

function makeRoom(file: string, rotated: string): void {
  try {
    renameSync(file, rotated);
  } catch {
    // Let the log grow: that is better than losing the entry.
  }
}

export function formatCrashEntry(entry: CrashEntry): string {
  const { kind, process, version, at, details = {}, message = '', stack = '' } = entry;
  const facts = Object.entries(details)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => ` ${key}=${value}`);
  const head = `[${new Date(at).toISOString()}] ${kind} process=${process} version=${version}${facts.join('')}`;
  const body = [message, stack === message ? '' : stack].filter((part) => part.trim());
  const text = scrubCrashText([head, ...body].join('\n'));
  const whole = text.length <= CRASH_ENTRY_MAX_CHARS;
  return `${whole ? text : `${text.slice(0, CRASH_ENTRY_MAX_CHARS)}\n[truncated]`}\n\n`;
}
