import { spawnSync } from 'node:child_process';
import { mkdirSync, openSync } from 'node:fs';
import { dirname } from 'node:path';

/** Whether we may install the system's packages. */
export const mayInstall = (): boolean => process.platform === 'linux' && process.getuid?.() === 0;

export const succeeds = (command: string, output: number | 'ignore' = 'ignore'): boolean =>
  spawnSync(command, {
    shell: true,
    stdio: ['ignore', output, output],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  }).status === 0;

/** Installs packages of Debian and its kin, and leaves in `log` what was said. */
export function aptInstall(packages: string, log: string): boolean {
  mkdirSync(dirname(log), { recursive: true });
  // Another run may be installing them too: wait for it.
  return succeeds(
    `apt-get update -q && apt-get install -y ${packages} -q -o DPkg::Lock::Timeout=600`,
    openSync(log, 'w'),
  );
}
