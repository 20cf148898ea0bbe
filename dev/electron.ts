import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';

/**
 * The path of Electron's program, fetched on the first call. Whether it could be fetched and runs
 * on this machine is noted once for each version.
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
  const fetched = spawnSync(process.execPath, [join(folder, 'install.js')], { stdio: 'ignore' });
  if (fetched.status === 0 && spawnSync(program(), ['--version']).status === 0) return program();
  mkdirSync(dirname(note), { recursive: true });
  writeFileSync(note, '');
  console.log(`Electron can't be had here: Kez runs in Chromium. To try again, delete ${note}`);
  return undefined;
}
