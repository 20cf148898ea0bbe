import { Program } from '../driver/program';
import type { Contender } from './compare';
import { shows } from './shows';
import { ANSWER, storedProfile } from './storedProfile';

/** Times the page, from its load until the home screen shows companions with their last lines. */
export async function homeScreen(folder: string, companions: number): Promise<Contender> {
  const program = await Program.start(folder, { prepare: storedProfile(companions, 200) });
  return {
    async measure() {
      const begin = performance.now();
      await program.page.reload({ waitUntil: 'commit' });
      await shows(program.page, ANSWER);
      return performance.now() - begin;
    },
    end: () => program.end(),
  };
}
