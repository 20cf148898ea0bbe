import { execFile } from 'node:child_process';
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { aptInstall, mayInstall, succeeds } from './apt';

const LOG = '.cache/go.log';

/** Whether Go is there, which builds the update tool. */
export const hasGo = (): boolean => succeeds('go version');

/** Installs it where it is missing and we may. */
export function ensureGo(): boolean {
  if (hasGo()) return true;
  if (!mayInstall()) return false;
  console.log('Installing Go …');
  return aptInstall('golang-go', LOG) && hasGo();
}

/** Builds a program for this machine, or for Windows. `set` gives variables of it their texts. */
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
