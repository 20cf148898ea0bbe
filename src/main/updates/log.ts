import { appendFileSync, mkdirSync, statSync, truncateSync } from 'node:fs';
import { join } from 'node:path';
import { paths } from '../profile/paths';
import { logger } from '../service/log';

const MAX_BYTES = 512 * 1024;

/** The log file. Undefined before the first line, and `null` after a failure. */
let file: string | null | undefined;

/** The log of the updater and its engine, in a file that users can send in. */
export const updaterLog = {
  info: (entry: unknown) => write('INFO', entry, logger.info),
  warn: (entry: unknown) => write('WARN', entry, logger.warn),
  error: (entry: unknown) => write('ERROR', entry, logger.error),
  debug: (entry: unknown) => write('DEBUG', entry),
};

function write(level: string, entry: unknown, print?: (message: string) => void): void {
  const text = textOf(entry);
  print?.(text);
  try {
    if (file === undefined) file = open();
    // Write synchronously, since the program may be about to end.
    if (file) appendFileSync(file, `[${new Date().toISOString()}] [${level}] ${text}\n`);
  } catch {
    file = null;
  }
}

function open(): string {
  const path = join(paths.logsDir(), 'updater.log');
  mkdirSync(paths.logsDir(), { recursive: true });
  const size = statSync(path, { throwIfNoEntry: false })?.size ?? 0;
  if (size > MAX_BYTES) truncateSync(path);
  return path;
}

function textOf(entry: unknown): string {
  if (typeof entry === 'string') return entry;
  if (entry instanceof Error) return entry.stack ?? `${entry.name}: ${entry.message}`;
  try {
    return JSON.stringify(entry) ?? String(entry);
  } catch {
    return String(entry);
  }
}
