import { aptInstall, mayInstall, succeeds } from '../apt';

const LOG = '.cache/lua.log';

const isInstalled = () => succeeds('command -v lua5.1');

/** Installs the Lua that the game speaks where we may; gives why it isn't there, if so. */
export function missingLua(): string | undefined {
  if (isInstalled()) return undefined;
  if (!mayInstall()) return 'this needs lua5.1: sudo apt-get install -y lua5.1';
  return aptInstall('lua5.1', LOG) && isInstalled()
    ? undefined
    : `lua5.1 could not be installed; ${LOG} tells why`;
}
