import { readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { app, session } from 'electron';
import { unregisterOpenAtLoginForReset } from '../openAtLogin/setting';
import { cleanupLegacyTraySettings } from '../openAtLogin/traySettings';
import { userDataRoot } from '../profile/scope';
import { relaunch } from '../run/relaunch';
import { logger } from '../service/log';
import { sleepSync } from '../service/pause';
import { settlesWithin } from '../service/settlesWithin';
import { endAll } from './shutdown';

const PAGES_MS = 5000;
const RETRIES = 50;
const RETRY_MS = 50;

/** Keep the device's id, and with it the limit on sign-ups. */
const PRESERVED_ENTRIES = ['device-id.json', 'signup-attempts.json'];

/** Deletes the program's data on this device, and restarts it like a new installation. */
export async function runFactoryReset(): Promise<void> {
  cleanupLegacyTraySettings();
  unregisterOpenAtLoginForReset();
  await endAll();
  // Clear the pages' storage through the shell: Windows can't delete files in use.
  await settlesWithin(session.defaultSession.clearData(), PAGES_MS);
  // Delete at the very end, so that no running code writes files again.
  app.once('quit', () => deleteUserData(userDataRoot()));
  relaunch();
  app.exit(0);
}

function deleteUserData(folder: string): void {
  for (const name of entriesOf(folder)) {
    if (!PRESERVED_ENTRIES.includes(name)) deleteEntry(join(folder, name));
  }
}

/** Retries, since the pages' processes may still write into a folder that was just emptied. */
function deleteEntry(path: string, triesLeft = RETRIES): void {
  try {
    rmSync(path, { recursive: true, force: true });
  } catch (error) {
    if (triesLeft > 0) {
      sleepSync(RETRY_MS);
      deleteEntry(path, triesLeft - 1);
    } else {
      logger.warn(`factory reset: could not remove ${path}: ${(error as Error).message}`);
    }
  }
}

function entriesOf(folder: string): string[] {
  try {
    return readdirSync(folder);
  } catch (error) {
    logger.warn(`factory reset: cannot read userData: ${(error as Error).message}`);
    return [];
  }
}
