import { randomUUID } from 'node:crypto';
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { ChatMessage } from '#shared/chatMessage';
import { MAX_COMPANION_SLOTS } from '#shared/limits';

export const NAME = 'Mira';
/** The last two lines of each chat. The home screen shows only the answer. */
export const QUESTION = 'was that the last of it?';
export const ANSWER = 'there is always more bread';

/** Writes a profile with Mira and similar companions, each with a chat of `lines` lines. */
export const storedProfile = (companions: number, lines: number) => async (userData: string) => {
  const profile = join(userData, 'profiles/local');
  await mkdir(join(profile, 'characters'), { recursive: true });
  // Turn off typing delays, which would distort the results.
  await writeFile(join(profile, 'config.json'), JSON.stringify({ realistic_typing: false }));
  const transcript = transcriptOf(lines);
  for (let i = 0; i < companions; i++) {
    const id = randomUUID();
    const character = {
      id,
      name: i === 0 ? NAME : `${NAME} ${i}`,
      persona: {
        source: 'A baker.',
        expanded: 'She bakes, and says what she thinks. '.repeat(100),
      },
      // The home screen has few places. Further companions come from the library of shared ones.
      owner: i < MAX_COMPANION_SLOTS ? null : randomUUID(),
      created: new Date(2026, 0, 1).toISOString(),
      last_chatted: new Date(2026, 0, 2, 0, -i).toISOString(),
    };
    await writeFile(join(profile, 'characters', `${id}.json`), JSON.stringify(character));
    await mkdir(join(profile, 'memory', id), { recursive: true });
    await writeFile(join(profile, 'memory', id, 'chat.jsonl'), transcript);
  }
};

function transcriptOf(lines: number): string {
  const texts = Array.from({ length: lines }, (_, i) => `the bread was better on day ${i}`);
  texts.splice(-2, 2, QUESTION, ANSWER);
  const rows = texts.map((text, i): ChatMessage => {
    return { id: randomUUID(), role: i % 2 ? 'companion' : 'user', text, ts: i * 60_000 };
  });
  return rows.map((row) => `${JSON.stringify(row)}\n`).join('');
}
