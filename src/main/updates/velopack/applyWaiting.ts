import { join } from 'node:path';
import { app } from 'electron';
import { z } from 'zod';
import { isPrereleaseVersion } from '#shared/versions';
import { loadConfig } from '../../config/store';
import { paths } from '../../profile/paths';
import { noteNeutralExit } from '../../run/bootGuard';
import { record } from '../../storage/record';
import type { VelopackPaths } from './installPaths';
import { log } from './log';
import { discardUpdate, type LocalUpdate, readyUpdate } from './ready';
import { launchApplyWithScreen } from './updateScreen';
import { applyStarted } from './updateTool';

const MAX_LAUNCH_APPLY_ATTEMPTS = 2;

/** How often a version was to take this one's place by itself. One that never does isn't tried for ever. */
const tries = record(
  () => join(paths.userData(), 'update-launch-apply.json'),
  z.object({ version: z.string().catch(''), attempts: z.number().catch(0) }),
);

/**
 * Has the version that waits take this one's place, if it may. The program quits then, behind the
 * update screen, and the new one starts.
 */
export async function applyWaiting(install: VelopackPaths): Promise<boolean> {
  if (applyStarted()) return false;
  try {
    const update = await readyUpdate(install);
    if (!update || !(await isWanted(install, update)) || !(await countTry(update.version))) {
      return false;
    }
    log(`applying pending ${update.version} at launch`);
    if (!(await launchApplyWithScreen(install, update))) return false;
    noteNeutralExit();
    app.quit();
    return true;
  } catch (error) {
    log(`launch apply failed: ${(error as Error).message}`);
    return false;
  }
}

/** The user may have left the trial versions after this one was fetched. */
async function isWanted(install: VelopackPaths, update: LocalUpdate): Promise<boolean> {
  if (!isPrereleaseVersion(update.version)) return true;
  if ((await loadConfig()).advanced_updates) return true;
  await discardUpdate(install, update, 'is a pre-release, and no longer wanted');
  return false;
}

/** False once a version has had its tries. */
async function countTry(version: string): Promise<boolean> {
  const before = await tries.read();
  const attempts = before.version === version ? before.attempts : 0;
  if (attempts >= MAX_LAUNCH_APPLY_ATTEMPTS) {
    log(`${version} not applied: it was tried ${attempts} times`);
    return false;
  }
  await tries.change(() => ({ version, attempts: attempts + 1 }));
  return true;
}

/** An update has landed: the next one starts with all its tries. */
export async function forgetTries(): Promise<void> {
  await tries.change((it) => (it.version === app.getVersion() ? { version: '', attempts: 0 } : it));
}
