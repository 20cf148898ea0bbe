import { ciMark, markWindows } from './ci';
import { velopackPaths } from './installPaths';
import { log } from './log';

/** The update tool runs the program with such an argument to do a task and end. */
const HOOK = /^--veloapp-(\w+)$/;

let restarted = false;

/** Whether the update tool started this run, after a successful or failed update. */
export const restartedByUpdater = (): boolean => restarted;

/**
 * Runs first in an installed copy, so it only checks a few files. Returns false if the program must
 * end.
 */
export async function bootVelopack(): Promise<boolean> {
  const paths = velopackPaths();
  if (!paths) return true;
  try {
    const hook = process.argv.map((arg) => HOOK.exec(arg)?.[1]).find(Boolean);
    if (hook === 'uninstall') {
      const { removeLoginValueForUninstall } = await import('../../openAtLogin/uninstall');
      removeLoginValueForUninstall(paths.root, log);
    }
    if (hook) return false;
    markWindows();
    ciMark('boot');
    restarted = process.env.VELOPACK_RESTART === 'true';
    // Remove these, so that programs started by this run, and the next run, don't inherit them.
    delete process.env.VELOPACK_RESTART;
    delete process.env.VELOPACK_FIRSTRUN;
    if (restarted) return true;
    const { mustLeave } = await import('./yieldToUpdate');
    return !(await mustLeave(paths.stageDir));
  } catch (error) {
    log(`velopack boot failed: ${(error as Error).message}`);
    return true;
  }
}
