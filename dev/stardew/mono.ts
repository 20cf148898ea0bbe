import { aptInstall, mayInstall, succeeds } from '../apt';

const LOG = '.cache/mono.log';

const isInstalled = () => succeeds('command -v mcs && command -v mono');

/** Installs the compiler of the game's mods where we may; gives why it isn't there, if so. */
export function missingMono(): string | undefined {
  if (isInstalled()) return undefined;
  if (!mayInstall()) return 'this needs mono-mcs: sudo apt-get install -y mono-mcs';
  return aptInstall('mono-mcs', LOG) && isInstalled()
    ? undefined
    : `mono-mcs could not be installed; ${LOG} tells why`;
}
