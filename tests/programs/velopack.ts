import { homedir } from 'node:os';
import { join } from 'node:path';
import { app } from 'electron';
import { velopackPaths } from '../../src/main/updates/velopack/installPaths';

// Kez, in the folder layout of the Windows installer, inside the home folder. Everything else is as
// on this system.
const { KEZ_TEST_VERSION = '' } = process.env;
const { execPath, platform } = process;
const pretend = (system: string, program: string, isPackaged: boolean) => {
  Object.defineProperty(process, 'platform', { value: system });
  Object.defineProperty(process, 'execPath', { value: program });
  Object.defineProperty(app, 'isPackaged', { value: isPackaged, configurable: true });
};
pretend('win32', join(homedir(), 'Kez/current/Kez.exe'), true);
velopackPaths();
pretend(platform, execPath, false);
app.getVersion = () => KEZ_TEST_VERSION;
await import('../../src/main/app/index');
