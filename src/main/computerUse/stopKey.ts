import { globalShortcut } from 'electron';

const STOP_KEY = 'Control+Shift+Escape';
/** The keys as the user reads them. */
export const STOP_KEY_LABEL = 'Ctrl+Shift+Esc';

/** Has the keys stop whatever companions do with the user's computer. */
export function holdStopKey(stop: () => void, log: (line: string) => void): void {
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

export const letGoOfStopKey = (): void => globalShortcut.unregister(STOP_KEY);
