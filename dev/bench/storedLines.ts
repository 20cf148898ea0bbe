import { readFile } from 'node:fs/promises';
import { Program } from '../driver/program';
import type { Contender } from './compare';
import { shows } from './shows';
import { NAME, QUESTION, storedProfile } from './storedProfile';

/** Times a click on a companion until the end of the talk with her is there. */
export async function chatOpening(folder: string, lines: number): Promise<Contender> {
  const program = await Program.start(folder, { prepare: storedProfile(1, lines) });
  return {
    async measure() {
      await program.page.reload(); // the page forgets what it has read
      return openChat(program);
    },
    end: () => program.end(),
  };
}

/** Gives the most memory, in MB, that the main process has ever taken once a chat is open. */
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
