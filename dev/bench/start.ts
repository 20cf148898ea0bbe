import { Program, type ProgramOptions } from '../driver/program';
import type { Contender } from './compare';
import { shows } from './shows';

/**
 * Times a program's start, from its process until its window shows the text that users wait for.
 */
export async function start(
  folder: string,
  text: string,
  options?: ProgramOptions,
): Promise<Contender> {
  const program = await Program.start(folder, options);
  return {
    async measure() {
      await program.quit();
      const begin = performance.now();
      await program.start();
      await shows(program.page, text);
      return performance.now() - begin;
    },
    end: () => program.end(),
  };
}
