import { isFakeDesktop } from './addon';
import { AttachError } from './attachError';
import type { Desktop } from './desktop';

/** Throws an `AttachError` if the system's functions can't be loaded. */
export async function openDesktop(): Promise<Desktop> {
  if (isFakeDesktop()) return (await import('./plainDesktop')).openPlainDesktop();
  try {
    return process.platform === 'win32'
      ? (await import('./windows/desktop')).openWindowsDesktop()
      : (await import('./mac/desktop')).openMacDesktop();
  } catch (error) {
    throw new AttachError('addon_load_failed', `addon_load_failed: ${(error as Error).message}`);
  }
}
