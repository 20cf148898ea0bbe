import { Socket } from 'node:net';
import { app } from 'electron';
import { VelopackEngine } from '../../src/main/updates/velopack/engine';
import { velopackPathsFor } from '../../src/main/updates/velopack/installPaths';

// What an installed Kez 1.4.0 does for an update, with the real Velopack library. Wine's sockets
// don't support this call while they connect.
Socket.prototype.setKeepAlive = function () {
  return this;
};
const paths = velopackPathsFor(process.execPath);
if (!paths) throw new Error(`${process.execPath} is not installed`);
app.getVersion = () => '1.4.0';
const engine = new VelopackEngine(paths);
engine.on('error', console.error);
await engine.checkForUpdates();
await engine.downloadUpdate();
engine.quitAndInstall();
// The tool waits until this process ends.
setTimeout(() => process.exit(), 500);
