import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { app, BrowserWindow } from 'electron';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { admitPage } from '../ipc/pages';
import { pushTo } from '../ipc/push';

const folder = import.meta.dirname;
const page = join(folder, '../renderer/index.html');

handle(IpcChannel.app.version, [], () => app.getVersion());
handle(IpcChannel.window.maximizeToggle, [], (sender) => {
  const window = BrowserWindow.fromWebContents(sender);
  if (window?.isMaximized()) window.unmaximize();
  else window?.maximize();
});

await app.whenReady();
const window = new BrowserWindow({
  width: 1180,
  height: 720,
  show: false,
  title: 'Kez',
  webPreferences: { preload: join(folder, '../bridge/index.cjs'), sandbox: true },
});
admitPage(window, pathToFileURL(page).href);
window.on('maximize', () => pushTo(window.webContents, IpcChannel.window.maximizedChanged, true));
window.on('unmaximize', () =>
  pushTo(window.webContents, IpcChannel.window.maximizedChanged, false),
);
window.once('ready-to-show', () => window.show());
await window.loadFile(page);
