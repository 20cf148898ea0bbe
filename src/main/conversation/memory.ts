import { dirname } from 'node:path';
import { openMemory } from '../companions/liveWork';
import { CHAT_COMPACTION_TRIGGER_BYTES, maybeCompactChatMemory } from '../history/memoryCompaction';
import { appendMemory, humanizeMemoryStamps, type MemoryPlace, readNotes } from '../memory/log';
import { notesIn, paths } from '../profile/paths';
import { dayAndMonth } from '../talk/stamps';
import { writeForTurn } from './turns';

/** Enough for all notes until they are shortened, and for some that are added before that. */
const PROMPT_CHARS = CHAT_COMPACTION_TRIGGER_BYTES + 8 * 1024;

const notesPath = (characterId: string) => notesIn(paths.memoryDir(characterId));

/** The time of day, which notes of earlier days don't need. */
const MINUTES = /(?<=^- \[\d+ \w+ \d{4}), \d\d:\d\d(?=\])/gm;

export interface Recalled {
  notes: string;
  /** Today's notes, kept apart because more are added during the conversation. */
  ofToday: string;
}

/** Plans are left out: only the latest counts, and the prompt has it elsewhere. */
const PLANS = /^- \[[^\]]*\] *plan for next time\b.*\n?/gim;

/** Returns a companion's notes for the prompt, or none if they can't be read. */
export async function recall(characterId: string): Promise<Recalled> {
  const text = await readNotes(notesPath(characterId));
  const notes = humanizeMemoryStamps(cutMiddle(text.replace(PLANS, '').trim()));
  const now = new Date();
  const today = notes.indexOf(`- [${dayAndMonth(now)} ${now.getFullYear()},`);
  const end = today < 0 ? notes.length : today;
  return { notes: notes.slice(0, end).replace(MINUTES, '').trim(), ofToday: notes.slice(end) };
}

/** Cuts the middle out of notes that are too long. The beginning tells how the two met. */
function cutMiddle(notes: string): string {
  if (notes.length <= PROMPT_CHARS) return notes;
  const half = PROMPT_CHARS / 2;
  const first = notes.slice(0, half);
  const last = notes.slice(-half);
  return `${first.slice(0, first.lastIndexOf('\n'))}\n[…]${last.slice(last.indexOf('\n'))}`;
}

/** The section for most notes. Without a place, a note is added to the last section. */
export const IN_APP: MemoryPlace = { section: 'app' };

/** Stores a note. Resolves to `false` if it is empty or was stored a moment ago. */
export async function keepInMemory(
  characterId: string,
  note: string,
  place = IN_APP,
): Promise<boolean> {
  const written = await writeForTurn(characterId, 'memory', async () => {
    const path = notesPath(characterId);
    await openMemory(dirname(path));
    return appendMemory(path, note, new Date(), place);
  });
  if (written === 1) void maybeCompactChatMemory(characterId);
  return written === 1;
}
