import { aptInstall, mayInstall, succeeds } from './apt';

const LOG = '.cache/go.log';

/** Whether Go is there, which builds the update tool. Installs it where we may. */
export function ensureGo(): boolean {
  const isInstalled = () => succeeds('go version');
  if (isInstalled()) return true;
  if (!mayInstall()) return false;
  console.log('Installing Go …');
  return aptInstall('golang-go', LOG) && isInstalled();
}
