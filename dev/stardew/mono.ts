import { aptInstall, mayInstall, succeeds } from '../apt';

const LOG = '.cache/mono.log';

const INSTALL: Partial<Record<NodeJS.Platform, string>> = {
  win32: 'install Mono, and add its folder "bin" to the PATH',
  darwin: 'brew install mono',
};

const isInstalled = () => succeeds('mcs --version') && succeeds('mono --version');

/**
 * Installs the compiler for the game's mod if possible. Returns what to do if it is still missing.
 */
export function missingMono(): string | undefined {
  if (isInstalled()) return undefined;
  if (!mayInstall()) {
    const install = INSTALL[process.platform] ?? 'sudo apt-get install -y mono-mcs';
    return `this needs Mono: ${install}`;
  }
  console.log('Installing Mono …');
  return aptInstall('mono-mcs', LOG) && isInstalled()
    ? undefined
    : `mono-mcs could not be installed; ${LOG} tells why`;
}
