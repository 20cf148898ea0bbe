import { join } from 'node:path';
import { macSupportDir, roamingDir, thisMachine } from '../../machine';

/** Returns the folder of the official launcher, whether or not it exists. */
export function vanillaPath(machine = thisMachine()): string {
  if (machine.platform === 'darwin') return join(macSupportDir(machine), 'minecraft');
  return join(machine.platform === 'win32' ? roamingDir(machine) : machine.home, '.minecraft');
}

export const LAUNCHER_STORE_PACKAGE = 'Microsoft.4297127D64EC6_8wekyb3d8bbwe';
