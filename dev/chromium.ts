import { aptInstall, mayInstall, succeeds } from './apt';

const LOG = '.cache/chromium.log';
// The headless shell only draws in memory, and starts tests twice as fast.
const PACKAGES = 'chromium chromium-headless-shell';

/**
 * Installs Chromium from the system's packages if it is missing and this process may install it.
 */
export function ensureChromium(): void {
  if (process.env.BROWSER_SHELL_CHROMIUM || isInstalled()) return;
  if (process.platform !== 'linux') {
    giveUp('Install Chromium, and name its program in BROWSER_SHELL_CHROMIUM.');
  }
  if (!mayInstall()) {
    giveUp(`Chromium is missing. Install it with:\n\n  sudo apt-get install -y ${PACKAGES}\n`);
  }
  console.log('Installing Chromium …');
  if (!aptInstall(PACKAGES, LOG) || !isInstalled()) {
    giveUp(`Chromium could not be installed; ${LOG} tells why. Is there a connection, and room?`);
  }
}

function isInstalled(): boolean {
  const names = ['chromium', 'chromium-browser', 'google-chrome'];
  return succeeds(names.map((name) => `command -v ${name} >/dev/null`).join(' || '));
}

function giveUp(message: string): never {
  console.error(message);
  process.exit(1);
}
