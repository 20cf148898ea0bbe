import { existsSync } from 'node:fs';
import { app } from 'electron';
import { paths } from '../../profile/paths';
import { ciSetting } from '../velopack/ci';
import { velopackInstalled } from '../velopack/installPaths';
import { log, nsisInstallFor } from './places';

const START_DELAY_MS = 2 * 60_000;
const CLEANUP_DELAY_MS = 30_000;

interface Updater {
  isReady: () => boolean;
  handOff: (restart: () => void, version: string) => Promise<void>;
}

const isWindowsRelease = () => process.platform === 'win32' && app.isPackaged;

/** Returns false if this process must end in favour of another copy of the program. */
export async function startsHere(): Promise<boolean> {
  if (!isWindowsRelease() || !existsSync(paths.installMovePath())) return true;
  try {
    const { bootNew, bootOld } = await import('./boot');
    return velopackInstalled() ? await bootNew() : await bootOld();
  } catch (error) {
    log(`early boot failed: ${(error as Error).message}`);
    return true;
  }
}

/** Schedules the move from the older Windows installer, or the clean-up after it. */
export function scheduleMove(updater: Updater): void {
  if (!isWindowsRelease()) return;
  const schedule = (ms: number, act: () => Promise<void>) =>
    setTimeout(
      () => void act().catch(({ message }) => log(`migration failed: ${message}`)),
      Number(ciSetting('KEZ_MIGRATION_DELAY_MS') ?? ms),
    ).unref();
  if (velopackInstalled()) {
    schedule(CLEANUP_DELAY_MS, async () => (await import('./cleanUp')).removeOldInstall());
    return;
  }
  const nsis = nsisInstallFor(process.execPath);
  if (!nsis) return;
  schedule(START_DELAY_MS, async () => (await import('./move')).moveToNewInstall(nsis, updater));
}
