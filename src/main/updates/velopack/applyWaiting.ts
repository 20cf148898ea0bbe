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

/** How often a version was tried at a start. After too many failures, it isn't tried again. */
const attemptRecord = record(
  () => join(paths.userData(), 'update-launch-apply.json'),
  z.object({ version: z.string().catch(''), attempts: z.number().catch(0) }),
);

/**
 * Installs the waiting version, if there is one. Then the program quits behind the update screen,
 * and the new version starts. Returns whether that happens.
 */
export async function applyWaiting(install: VelopackPaths): Promise<boolean> {
  if (applyStarted()) return false;
  try {
    const update = await readyUpdate(install);
    if (!update || !(await isWanted(install, update)) || !(await countAttempt(update.version))) {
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

/**
 * Whether the user still wants this version: they may have turned off pre-releases after its
 * download.
 */
async function isWanted(install: VelopackPaths, update: LocalUpdate): Promise<boolean> {
  if (!isPrereleaseVersion(update.version)) return true;
  if ((await loadConfig()).advanced_updates) return true;
  await discardUpdate(install, update, 'is a pre-release, and no longer wanted');
  return false;
}

/** Counts an attempt. Returns false if the version has had too many. */
async function countAttempt(version: string): Promise<boolean> {
  const before = await attemptRecord.read();
  const attempts = before.version === version ? before.attempts : 0;
  if (attempts >= MAX_LAUNCH_APPLY_ATTEMPTS) {
    log(`${version} not applied: it was tried ${attempts} times`);
    return false;
  }
  await attemptRecord.change(() => ({ version, attempts: attempts + 1 }));
  return true;
}

/** Resets the attempts after a successful update. */
export async function resetAttempts(): Promise<void> {
  await attemptRecord.change((it) =>
    it.version === app.getVersion() ? { version: '', attempts: 0 } : it,
  );
}
