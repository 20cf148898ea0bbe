import { readFile } from 'node:fs/promises';
import { Program } from '../driver/program';
import type { Contender } from './compare';
import { shows } from './shows';
import { NAME, QUESTION, storedProfile } from './storedProfile';

/** Times a click on a companion until the end of her chat is shown. */
export async function chatOpening(folder: string, lines: number): Promise<Contender> {
  const program = await Program.start(folder, { prepare: storedProfile(1, lines) });
  return {
    async measure() {
      await program.page.reload(); // the page then has to load the chat again
      return openChat(program);
    },
    end: () => program.end(),
  };
}

/** Returns the highest memory use of the main process, in MB, after opening a chat. */
export async function chatMemory(folder: string, lines: number): Promise<Contender> {
  const program = await Program.start(folder, { prepare: storedProfile(1, lines) });
  return {
    async measure() {
      await program.restart();
      await openChat(program);
      const status = await readFile(`/proc/${program.pid}/status`, 'utf8');
      return Number(/VmHWM:\s*(\d+) kB/.exec(status)?.[1]) / 1024;
    },
    end: () => program.end(),
  };
}

async function openChat({ page }: Program): Promise<number> {
  const card = page.getByRole('button', { name: `Open ${NAME}` });
  await card.waitFor();
  const begin = performance.now();
  await card.dispatchEvent('click');
  await shows(page, QUESTION);
  return performance.now() - begin;
}
