import type { BrowserWindow } from 'electron';
import type { PageName } from '#shared/pages';

const open = new Map<PageName, BrowserWindow>();

/** The window of that name, while it is open. */
export const windowNamed = (name: PageName): BrowserWindow | undefined => open.get(name);

export function nameWindow(name: PageName, window: BrowserWindow): void {
  open.set(name, window);
  window.once('closed', () => {
    if (open.get(name) === window) open.delete(name);
  });
}
