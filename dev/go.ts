import { aptInstall, mayInstall, succeeds } from './apt';

const LOG = '.cache/go.log';

/** Whether Go is there, which builds the update tool. */
export const hasGo = (): boolean => succeeds('go version');

/** Installs it where it is missing and we may. */
export function ensureGo(): boolean {
  if (hasGo()) return true;
  if (!mayInstall()) return false;
  console.log('Installing Go …');
  return aptInstall('golang-go', LOG) && hasGo();
}
