import { dirname } from 'node:path';
import type { Shell } from 'electron';
import { askDesktop } from './desktop';
import { named } from './lacking';

const nothing = () => {};

export const shell = named('shell', {
  beep: () => void process.stdout.write('\x07'),
  openExternal: (url) => askDesktop('shell.openExternal', url, ['xdg-open', url], nothing),
  openPath: (path) =>
    askDesktop('shell.openPath', path, ['xdg-open', path], () => '').catch(
      (error: Error) => error.message,
    ),
  showItemInFolder: (path) => {
    askDesktop('shell.showItemInFolder', path, ['xdg-open', dirname(path)], nothing).catch(
      (error: Error) => console.error(error.message),
    );
  },
  trashItem: (path) => askDesktop('shell.trashItem', path, ['gio', 'trash', path], nothing),
} satisfies Partial<Shell>);
