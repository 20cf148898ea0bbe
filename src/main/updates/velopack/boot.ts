import { ciMark, markWindows } from './ci';
import { velopackPaths } from './installPaths';
import { log } from './log';

/** The update tool runs the program with one of these to let it see to something, and to end. */
const HOOK = /^--veloapp-(\w+)$/;

let restarted = false;

/** Whether the update tool has started this run, after an update or an attempt at one. */
export const restartedByUpdater = (): boolean => restarted;

/**
 * What an installed copy sees to before anything else: a few looks at files. False when it has to end
 * at once.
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
    // Whatever this run starts isn't started by the tool, nor is the next run.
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
