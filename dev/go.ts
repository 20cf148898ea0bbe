import { execFile } from 'node:child_process';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { aptInstall, mayInstall, succeeds } from './apt';

const LOG = '.cache/go.log';

/** Returns whether Go is installed, which the update tool is built with. */
export const hasGo = (): boolean => succeeds('go version');

/** Installs Go if it is missing and this process may install it. */
export function ensureGo(): boolean {
  if (hasGo()) return true;
  if (!mayInstall()) return false;
  console.log('Installing Go …');
  return aptInstall('golang-go', LOG) && hasGo();
}

/** Builds a Go program for this machine, or for Windows. `set` assigns texts to its variables. */
export async function buildGo(
  source: string,
  set: Readonly<Record<string, string>>,
  forWindows = false,
): Promise<Uint8Array> {
  const folder = await mkdtemp(join(tmpdir(), 'kez-go-'));
  try {
    const file = join(folder, 'program');
    const values = Object.entries(set).map(([name, value]) => `-X main.${name}=${value}`);
    const flags = ['-s -w', ...values, ...(forWindows ? ['-H=windowsgui'] : [])].join(' ');
    await promisify(execFile)('go', ['build', '-trimpath', '-ldflags', flags, '-o', file, '.'], {
      cwd: source,
      env: {
        ...process.env,
        CGO_ENABLED: '0',
        ...(forWindows && { GOOS: 'windows', GOARCH: 'amd64' }),
      },
    });
    return await readFile(file);
  } finally {
    await rm(folder, { recursive: true });
  }
}
