import { spawnSync } from 'node:child_process';
import { mkdirSync, openSync, readFileSync } from 'node:fs';
import { dirname } from 'node:path';

const PATIENCE_S = 600;

/** Returns whether this process may install system packages. */
export const mayInstall = (): boolean => process.platform === 'linux' && process.getuid?.() === 0;

export const succeeds = (command: string, output: number | 'ignore' = 'ignore'): boolean =>
  spawnSync(command, {
    shell: true,
    stdio: ['ignore', output, output],
    // `aptInstall` reads apt's messages, so they must be in English.
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' },
  }).status === 0;

/** Installs Debian packages, and writes apt's messages into `log`. */
export function aptInstall(packages: string, log: string): boolean {
  mkdirSync(dirname(log), { recursive: true });
  // Another run may be using apt. `install` waits for that, but `update` doesn't.
  const until = Date.now() + PATIENCE_S * 1000;
  while (!succeeds('apt-get update -q', openSync(log, 'w'))) {
    const isTaken = readFileSync(log, 'utf8').includes('Could not get lock');
    if (!isTaken || Date.now() > until) return false;
    succeeds('sleep 1');
  }
  const install = `apt-get install -y ${packages} -q -o DPkg::Lock::Timeout=${PATIENCE_S}`;
  return succeeds(install, openSync(log, 'a'));
}
