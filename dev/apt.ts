import { spawnSync } from 'node:child_process';
import { mkdirSync, openSync, readFileSync } from 'node:fs';
import { dirname } from 'node:path';

const PATIENCE_S = 600;

/** Whether we may install the system's packages. */
export const mayInstall = (): boolean => process.platform === 'linux' && process.getuid?.() === 0;

export const succeeds = (command: string, output: number | 'ignore' = 'ignore'): boolean =>
  spawnSync(command, {
    shell: true,
    stdio: ['ignore', output, output],
    // `aptInstall` reads what apt says, so it has to say it in English.
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' },
  }).status === 0;

/** Installs packages of Debian and its kin, and leaves in `log` what was said. */
export function aptInstall(packages: string, log: string): boolean {
  mkdirSync(dirname(log), { recursive: true });
  // Another run may be installing them too. Installing waits for it by itself, but not updating.
  const until = Date.now() + PATIENCE_S * 1000;
  while (!succeeds('apt-get update -q', openSync(log, 'w'))) {
    const isTaken = readFileSync(log, 'utf8').includes('Could not get lock');
    if (!isTaken || Date.now() > until) return false;
    succeeds('sleep 1');
  }
  const install = `apt-get install -y ${packages} -q -o DPkg::Lock::Timeout=${PATIENCE_S}`;
  return succeeds(install, openSync(log, 'a'));
}
