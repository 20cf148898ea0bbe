import { open } from 'node:fs/promises';
import { dirname } from 'node:path';
import { openMemory } from '../companions/liveWork';
import { appendMemory, humanizeMemoryStamps, withoutHeader } from '../memory/log';
import { notesIn, paths } from '../profile/paths';
import { readEnd } from '../storage/files';
import { writeInTurn } from './turns';

/** The end of a companion's memory that a prompt holds. */
const PROMPT_CHARS = 12_000;

const notesPath = (characterId: string) => notesIn(paths.memoryDir(characterId));

/** A companion whose memory can't be read still talks. */
export async function recall(characterId: string): Promise<string> {
  const text = await readLatestNotes(notesPath(characterId)).catch(() => '');
  return humanizeMemoryStamps(withoutHeader(text).slice(-PROMPT_CHARS)).trim();
}

async function readLatestNotes(path: string): Promise<string> {
  const file = await open(path);
  // A character takes four bytes at most.
  return readEnd(file, 4 * PROMPT_CHARS).finally(() => file.close());
}

/** Whether the note was written: not when it was made a moment ago. */
export async function keepInMemory(characterId: string, note: string): Promise<boolean> {
  const written = await writeInTurn(characterId, 'memory', async () => {
    const path = notesPath(characterId);
    await openMemory(dirname(path));
    return appendMemory(path, note, new Date(), { section: 'app' });
  });
  return written === 1;
}
