import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, ipcMain } from 'electron';

// Kez, with a setting that makes every start fail.
const config = join(app.getPath('appData'), 'Kez Dev/profiles/local/config.json');
const { theme_mode } = JSON.parse(readFileSync(config, 'utf8'));
if (theme_mode === 'acorn') ipcMain.handle('app:version', () => 'taken');
await import('../../src/main/app/index');
