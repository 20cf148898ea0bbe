import { restartedByUpdater } from './boot';
import { ciSetting } from './ci';
import { velopackPaths } from './installPaths';
import { unpackedVersions } from './unpacked';

/** Whether a version may wait here to take this one's place. Every start asks: it looks into a folder, no more. */
export function updateWaits(): boolean {
  const install = velopackPaths();
  const mayApply = install && !restartedByUpdater() && ciSetting('KEZ_VELOPACK_CI_MODE') !== 'none';
  return Boolean(mayApply && unpackedVersions(install.stageDir).length > 0);
}

/** Has that version take this one's place, if it may; true when the program is about to quit for it. */
export async function applyUpdate(): Promise<boolean> {
  const install = velopackPaths();
  if (!install || !updateWaits()) return false;
  const { applyWaiting } = await import('./applyWaiting');
  return applyWaiting(install);
}
