import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';

/** Electron won't start as root otherwise. */
export const ELECTRON_ARGS = process.getuid?.() === 0 ? ['--no-sandbox'] : [];

/** Browsers block requests to this computer, where a development run has its services. */
export const REACH_THIS_COMPUTER = '--disable-features=LocalNetworkAccessChecks';

/**
 * Returns the path of Electron, which is downloaded on the first call. Remembers for each version
 * if it doesn't run on this machine. A failed download is tried again next time.
 */
export function findElectron(): string | undefined {
  const require = createRequire(import.meta.url);
  const folder = dirname(require.resolve('electron/package.json'));
  const { version } = require('electron/package.json') as { version: string };
  const program = () => join(folder, 'dist', readFileSync(join(folder, 'path.txt'), 'utf8'));

  const note = join(import.meta.dirname, `../.cache/no-electron-${version}`);
  if (existsSync(note)) return undefined;
  if (existsSync(join(folder, 'path.txt'))) return program();

  console.log('Fetching Electron …');
  const install = [join(folder, 'install.js')];
  const fetched = spawnSync(process.execPath, install, {
    encoding: 'utf8',
    stdio: ['ignore', 'inherit', 'pipe'],
  });
  if (fetched.status !== 0) {
    const reason = /^.*Error: .*$/m.exec(fetched.stderr)?.[0] ?? fetched.stderr;
    console.log(`Electron can't be fetched (${reason.trim()}): Kez runs in Chromium.`);
    return undefined;
  }
  const tried = spawnSync(program(), [...ELECTRON_ARGS, '--version'], { encoding: 'utf8' });
  if (tried.status === 0) return program();
  mkdirSync(dirname(note), { recursive: true });
  writeFileSync(note, tried.stderr ?? '');
  console.log(`Electron doesn't run here, as ${note} tells: Kez runs in Chromium.`);
  return undefined;
}
