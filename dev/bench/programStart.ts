import { install } from '../driver/install';
import { Program } from '../driver/program';
import type { Contender } from './compare';

/** Times a program's start, from its process until its window shows something. */
export async function programStart(main?: string, window?: string): Promise<Contender> {
  const program = await Program.start(await install(main), { window });
  return {
    async time() {
      await program.quit();
      const start = performance.now();
      await program.start();
      await program.page.locator('#root > *').first().waitFor();
      return performance.now() - start;
    },
    end: () => program.end(),
  };
}
