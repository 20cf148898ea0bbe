import { app, BrowserWindow } from 'electron';

await app.whenReady();
await new BrowserWindow().loadURL(
  'data:text/html,<title>Bare</title><div id="root"><p>Bare</p></div>',
);
