import type { BrowserWindow } from 'electron';
import type { PageName } from '#shared/pages';

const open = new Map<PageName, BrowserWindow>();

/** Returns the open window of this name. */
export const windowNamed = (name: PageName): BrowserWindow | undefined => open.get(name);

export function nameWindow(name: PageName, window: BrowserWindow): void {
  open.set(name, window);
  window.once('closed', () => {
    if (open.get(name) === window) open.delete(name);
  });
}
