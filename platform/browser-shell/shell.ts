import { dirname } from 'node:path';
import type { Shell } from 'electron';
import { askDesktop } from './desktop';
import { named } from './lacking';

const nothing = () => {};

export const shell = named('shell', {
  openExternal: (url) => askDesktop('shell.openExternal', url, ['xdg-open', url], nothing),
  openPath: (path) =>
    askDesktop('shell.openPath', path, ['xdg-open', path], () => '').catch(
      (error: Error) => error.message,
    ),
  showItemInFolder: (path) =>
    void askDesktop('shell.showItemInFolder', path, ['xdg-open', dirname(path)], nothing).catch(
      nothing,
    ),
  trashItem: (path) => askDesktop('shell.trashItem', path, ['gio', 'trash', path], nothing),
} satisfies Partial<Shell>);
