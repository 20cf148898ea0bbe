import { appendFile } from 'node:fs/promises';
import { writeFileDurable } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { readIfThere } from '../storage/files';
import { noteTrouble, noteUsable } from '../storage/troubles';
import { formatFullTimestamp } from '../talk/stamps';

export const MEMORY_HEADER =
  '# Memory\n\nAppend-only record. One line per entry. Written via remember(); removed via forget().\n\n';
const ARCHIVE_HEADER =
  '# Memory archive\n\nRaw append-only mirror of every memory write. Never compacted, never\nforgotten from, never read by the app. Kept for future recovery only.\n\n';
const APP_SECTION_HEADER = '## In the app (texting, calls and minigames, outside any game world)';
/** A note that is repeated within this time is ignored. */
const DEDUPE_WINDOW_MS = 10 * 60_000;

const ISO_STAMP = /^(- \[)(\d{4}-\d\d-\d\dT[\d:.]+Z)(?=\])/gm;

/** Where a note was made: outside any game world, or in one. */
export interface MemoryPlace {
  section?: 'app';
  world?: { num: number; label?: string; game?: string };
}

/**
 * Writes a note into a companion's memory file, whose folder must exist. Resolves to the number of
 * lines written: 0 for an empty or repeated note.
 */
export async function appendMemory(
  filePath: string,
  text: string,
  when = new Date(),
  place: MemoryPlace = {},
): Promise<0 | 1> {
  const note = text.replace(/\s*[\r\n]\s*/g, ' ').trim();
  if (!note) return 0;
  return withFileLock(filePath, async () => {
    const memory = await readMemory(filePath);
    if (wasJustWritten(memory, note, when)) return 0;
    const entry = `- [${when.toISOString()}] ${note}\n`;
    const header = newSectionHeader(memory, place);
    const lineEnd = memory.endsWith('\n') ? '' : '\n';
    const chunk = header ? `\n${header}\n${entry}` : entry;
    await writeFileDurable(filePath, memory + lineEnd + chunk);
    // The archive is only a backup: if it fails, the note still counts.
    await archive(filePath, chunk).catch(() => {});
    return 1;
  });
}

async function readMemory(filePath: string): Promise<string> {
  const text = (await readIfThere(filePath)) ?? '';
  return text.startsWith('# Memory') ? text : MEMORY_HEADER + text;
}

function wasJustWritten(memory: string, note: string, when: Date): boolean {
  const lastSection = memory.slice(Math.max(0, memory.lastIndexOf('\n## ')));
  const oldest = when.getTime() - DEDUPE_WINDOW_MS;
  const key = wordsOf(note);
  return datedNotes(lastSection).some(({ at, text }) => at >= oldest && wordsOf(text) === key);
}

/** Returns the notes that have a time stamp, with the time in milliseconds. */
export const datedNotes = (notes: string): { at: number; text: string }[] =>
  [...notes.matchAll(/^- \[([^\]]+)\] *(.+)$/gm)].flatMap(([, stamp = '', note = '']) => {
    const at = Date.parse(stamp);
    const text = note.trim();
    return text && !Number.isNaN(at) ? [{ at, text }] : [];
  });

/** Reduces a note to its words, so that repetitions can be recognised. */
export const wordsOf = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[^\p{L}\p{N}\s]/gu, '')
    .replace(/\s+/g, ' ')
    .trim();

/** Returns the header to write before a note, or `null` if it continues the last section. */
function newSectionHeader(memory: string, { section, world }: MemoryPlace): string | null {
  const last = memory.match(/^## .*$/gm)?.at(-1) ?? '';
  if (world) {
    return new RegExp(`^## World ${world.num}\\b`).test(last) ? null : worldHeader(world);
  }
  return section === 'app' && last && last !== APP_SECTION_HEADER ? APP_SECTION_HEADER : null;
}

function worldHeader({ num, label, game }: NonNullable<MemoryPlace['world']>): string {
  const named = label ? ` — ${label}` : '';
  return `## World ${num}${named}${game && !label?.includes(game) ? ` (${game})` : ''}`;
}

async function archive(filePath: string, chunk: string): Promise<void> {
  const path = filePath.replace(/\.md$/i, '.archive.md');
  const header = (await readIfThere(path)) === undefined ? ARCHIVE_HEADER : '';
  await appendFile(path, header + chunk, { flush: true });
}

/** Returns the notes of a memory file without its introduction, or `''` if it can't be read. */
export async function readNotes(filePath: string): Promise<string> {
  try {
    const memory = (await readIfThere(filePath)) ?? '';
    noteUsable(filePath);
    return memory.replace(MEMORY_HEADER, '').trim();
  } catch (error) {
    noteTrouble(filePath, error);
    return '';
  }
}

/** Shows the stamps of the entries in local time, "5 Mar 2025, 09:07", as prompts do. */
export const humanizeMemoryStamps = (text: string) =>
  text.replace(ISO_STAMP, (whole, opening: string, stamp: string) => {
    const date = new Date(stamp);
    return Number.isNaN(date.getTime()) ? whole : opening + formatFullTimestamp(date);
  });
