import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { app, BrowserWindow } from 'electron';
import { _setUserDataOverride } from '../../src/main/profile/scope';
import { VelopackEngine } from '../../src/main/updates/velopack/engine';
import { velopackPathsFor } from '../../src/main/updates/velopack/installPaths';
import { testLibrary } from '../../src/main/updates/velopack/testLibrary';

// Only what an installed Kez 1.4.0 does for an update, from its start to its quit.
const [root = ''] = process.argv.slice(2);
const paths = velopackPathsFor(`${root}/current/Kez.exe`);
if (!paths) throw new Error(`nothing is installed in ${root}`);
_setUserDataOverride(`${root}-data`);
app.getVersion = () => '1.4.0';
// Without a main window, the program would quit after drawing the pictures of the update screen.
if (!existsSync(join(paths.overlayDir, 'frames.key'))) {
  await app.whenReady();
  new BrowserWindow({ show: false });
}
const engine = new VelopackEngine(paths, async (feed) => testLibrary(feed));
engine.on('error', console.error);
await engine.checkForUpdates();
await engine.downloadUpdate();
app.exit();
