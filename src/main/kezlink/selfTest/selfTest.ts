import { resolve } from 'node:path';
import { app } from 'electron';
import { checkCover } from './coverStep';
import {
  checkAttach,
  checkHang,
  checkKill,
  checkShellRestart,
  checkShown,
  checkStop,
} from './hostSteps';
import { checkMouse } from './mouseSteps';
import { Run } from './run';

/**
 * Tests the room on the real desktop from moving in to moving out. Saves the results in the folder,
 * and ends the program.
 */
export async function runKezlinkSelfTest(folder: string): Promise<void> {
  const run = await Run.begin(resolve(folder));
  try {
    const startedAt = await checkAttach(run);
    await checkShown(run, startedAt);
    if (run.isFake) {
      const detail = 'skipped: fake desktop (no coverage or input here)';
      for (const name of ['cover', 'uncover', 'click', 'dock', 'hover']) {
        run.check(name, { ok: true, detail });
      }
    } else {
      await checkCover(run);
      await checkMouse(run);
    }
    await checkKill(run);
    await checkHang(run);
    if (process.platform === 'win32' && !run.isFake) await checkShellRestart(run);
    await checkStop(run);
  } catch (error) {
    const { stack, message } = error as Error;
    run.log(`self-test threw: ${stack}`);
    run.check('threw', { ok: false, detail: message });
  }
  app.exit((await run.finish()) ? 0 : 1);
}
