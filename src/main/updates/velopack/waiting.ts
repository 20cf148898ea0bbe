import { restartedByUpdater } from './boot';
import { ciSetting } from './ci';
import { velopackPaths } from './installPaths';
import { unpackedVersions } from './unpacked';

/** Whether an unpacked version may be waiting. Runs at every start, so it only reads one folder. */
export function updateWaits(): boolean {
  const install = velopackPaths();
  const mayApply = install && !restartedByUpdater() && ciSetting('KEZ_VELOPACK_CI_MODE') !== 'none';
  return Boolean(mayApply && unpackedVersions(install.stageDir).length > 0);
}

/** Installs the waiting version. Returns whether the program is about to quit for it. */
export async function applyUpdate(): Promise<boolean> {
  const install = velopackPaths();
  if (!install || !updateWaits()) return false;
  const { applyWaiting } = await import('./applyWaiting');
  return applyWaiting(install);
}
