import { spawnSync } from 'node:child_process';
import { mkdirSync, openSync } from 'node:fs';

const LOG = '.cache/chromium.log';

/** Installs Chromium from the system's packages where it is missing and we may. */
export function ensureChromium(): void {
  if (process.env.BROWSER_SHELL_CHROMIUM || isInstalled()) return;
  if (process.platform !== 'linux') {
    giveUp('Install Chromium, and name its program in BROWSER_SHELL_CHROMIUM.');
  }
  // The second one draws in memory only; with it, tests start twice as fast.
  const install = 'apt-get install -y chromium chromium-headless-shell';
  if (process.getuid?.() !== 0) {
    giveUp(`Chromium is missing. Install it with:\n\n  sudo ${install}\n`);
  }
  console.log('Installing Chromium …');
  // Another run may be installing it too: wait for it.
  mkdirSync('.cache', { recursive: true });
  const { status } = run(
    `apt-get update -q && ${install} -q -o DPkg::Lock::Timeout=600`,
    openSync(LOG, 'w'),
  );
  if (status !== 0 || !isInstalled()) {
    giveUp(`Chromium could not be installed; ${LOG} tells why. Is there a connection, and room?`);
  }
}

function isInstalled(): boolean {
  const names = ['chromium', 'chromium-browser', 'google-chrome'];
  return run(names.map((name) => `command -v ${name} >/dev/null`).join(' || ')).status === 0;
}

function giveUp(message: string): never {
  console.error(message);
  process.exit(1);
}

const run = (command: string, output: number | 'ignore' = 'ignore') =>
  spawnSync(command, {
    shell: true,
    stdio: ['ignore', output, output],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  });
