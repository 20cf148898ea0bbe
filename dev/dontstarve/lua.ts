import { aptInstall, mayInstall, succeeds } from '../apt';

const LOG = '.cache/lua.log';

const isInstalled = () => succeeds('command -v lua5.1');

/** Installs the Lua version of the game if possible. Returns the reason if it is still missing. */
export function missingLua(): string | undefined {
  if (isInstalled()) return undefined;
  if (!mayInstall()) return 'this needs lua5.1: sudo apt-get install -y lua5.1';
  return aptInstall('lua5.1', LOG) && isInstalled()
    ? undefined
    : `lua5.1 could not be installed; ${LOG} tells why`;
}
