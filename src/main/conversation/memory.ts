import { dirname } from 'node:path';
import { openMemory } from '../companions/liveWork';
import { CHAT_COMPACTION_TRIGGER_BYTES, maybeCompactChatMemory } from '../history/memoryCompaction';
import { appendMemory, humanizeMemoryStamps, type MemoryPlace, readNotes } from '../memory/log';
import { notesIn, paths } from '../profile/paths';
import { dayAndMonth } from '../talk/stamps';
import { writeInTurn } from './turns';

/** What a prompt holds: all notes until they are made shorter, and those that come in meanwhile. */
const PROMPT_CHARS = CHAT_COMPACTION_TRIGGER_BYTES + 8 * 1024;

const notesPath = (characterId: string) => notesIn(paths.memoryDir(characterId));

/** Of earlier days, the date is enough. */
const MINUTES = /(?<=^- \[\d+ \w+ \d{4}), \d\d:\d\d(?=\])/gm;

export interface Recalled {
  notes: string;
  /** Apart from the others, since more come in while the two talk. */
  ofToday: string;
}

/** Only the last one counts, and the prompt has it elsewhere. */
const PLANS = /^- \[[^\]]*\] *plan for next time\b.*\n?/gim;

/** A companion whose memory can't be read still talks. */
export async function recall(characterId: string): Promise<Recalled> {
  const text = await readNotes(notesPath(characterId));
  const notes = humanizeMemoryStamps(ends(text.replace(PLANS, '').trim()));
  const now = new Date();
  const today = notes.indexOf(`- [${dayAndMonth(now)} ${now.getFullYear()},`);
  const end = today < 0 ? notes.length : today;
  return { notes: notes.slice(0, end).replace(MINUTES, '').trim(), ofToday: notes.slice(end) };
}

/**
 * What can't be made shorter just now, as while she is in a game, loses its middle: how the two began
 * counts as much as how they are.
 */
function ends(notes: string): string {
  if (notes.length <= PROMPT_CHARS) return notes;
  const half = PROMPT_CHARS / 2;
  const first = notes.slice(0, half);
  const last = notes.slice(-half);
  return `${first.slice(0, first.lastIndexOf('\n'))}\n[…]${last.slice(last.indexOf('\n'))}`;
}

/** Where most notes are made; one without a place stands with the last. */
export const IN_APP: MemoryPlace = { section: 'app' };

/** Whether the note was written: not when it was made a moment ago. */
export async function keepInMemory(
  characterId: string,
  note: string,
  place = IN_APP,
): Promise<boolean> {
  const written = await writeInTurn(characterId, 'memory', async () => {
    const path = notesPath(characterId);
    await openMemory(dirname(path));
    return appendMemory(path, note, new Date(), place);
  });
  if (written === 1) void maybeCompactChatMemory(characterId);
  return written === 1;
}
