import { globalShortcut } from 'electron';

const STOP_KEY = 'Control+Shift+Escape';
/** The keys as the user reads them. */
export const STOP_KEY_LABEL = 'Ctrl+Shift+Esc';

/** Registers the keys that stop all actions on the user's computer. */
export function registerStopKey(stop: () => void, log: (line: string) => void): void {
  if (globalShortcut.isRegistered(STOP_KEY)) return;
  if (!register(stop)) log(`act: could not register ${STOP_KEY}`);
}

function register(stop: () => void): boolean {
  try {
    return globalShortcut.register(STOP_KEY, stop);
  } catch {
    return false;
  }
}

export const releaseStopKey = (): void => globalShortcut.unregister(STOP_KEY);
