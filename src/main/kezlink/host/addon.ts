import { createRequire } from 'node:module';
import { app } from 'electron';

/** A development run may show the room in a normal window, on any system. */
export const isFakeDesktop = (): boolean =>
  !app.isPackaged && process.env.KEZ_KEZLINK_FAKE_DESKTOP === '1';

/** Returns why this computer can't show rooms on its desktop, or `null` if it can. */
export function addonAvailability(): 'unsupported_platform' | 'addon_missing' | null {
  if (isFakeDesktop()) return null;
  if (process.platform !== 'win32' && process.platform !== 'darwin') return 'unsupported_platform';
  try {
    createRequire(import.meta.url).resolve('koffi');
    return null;
  } catch {
    return 'addon_missing';
  }
}
