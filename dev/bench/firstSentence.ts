import { type Cloud, startCloud } from '../cloud/server';
import { Program } from '../driver/program';
import type { Contender } from './compare';
import { shows } from './shows';
import { NAME, storedProfile } from './storedProfile';

/** A model that thinks for half a second, and then writes 50 words a second. */
const PACE = { always: true, delayMs: 500, chunkMs: 20 };
const reply = (times: number) =>
  `I would say the bread, ${times} times\nand if you ask me again, ${times} times over`;

/** Times an answer, from the user's message until its first sentence is on the page. */
export async function sentenceOnPage(folder: string, lines = 20): Promise<Contender> {
  const program = await Program.start(folder, { prepare: storedProfile(1, lines) });
  const { page, cloud } = program;
  await page.getByRole('button', { name: `Open ${NAME}` }).click();
  let times = 0;
  return {
    async measure() {
      times++;
      cloud.reply(reply(times), PACE);
      await page.getByRole('textbox', { name: `Message ${NAME}` }).fill('What smells so good?');
      const begin = performance.now();
      await page.keyboard.press('Enter');
      await shows(page, `bread, ${times} times`);
      const ms = performance.now() - begin;
      await shows(page, `${times} times over`);
      return ms;
    },
    end: () => program.end(),
  };
}

/** Times the same answer for a client that only reads the stream. */
export async function sentenceInStream(): Promise<Contender> {
  const cloud = await startCloud();
  cloud.reply(reply(1), PACE);
  return {
    async measure() {
      const begin = performance.now();
      // The line break in the text, escaped as in JSON.
      await readAnswer(cloud, '\\n');
      return performance.now() - begin;
    },
    end: () => cloud.close(),
  };
}

/** Reads the model's answer until it contains `end`. */
export async function readAnswer({ apiUrl }: Cloud, end: string): Promise<void> {
  const { body } = await fetch(`${apiUrl}/v1/messages`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ stream: true, messages: [] }),
  });
  let received = '';
  for await (const bytes of body ?? []) {
    received += Buffer.from(bytes).toString();
    if (received.includes(end)) return;
  }
  throw new Error(`an answer without ${end}`);
}
