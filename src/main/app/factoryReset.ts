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

/** What the device is known by stays, and with it the limit on sign-ups. */
const PRESERVED_ENTRIES = ['device-id.json', 'signup-attempts.json'];

/** Deletes all that the program keeps on this device, and starts it as on the first day. */
export async function runFactoryReset(): Promise<void> {
  cleanupLegacyTraySettings();
  unregisterOpenAtLoginForReset();
  await endAll();
  // Windows deletes no file that is in use, as the pages' storage is to the very end.
  await settlesWithin(session.defaultSession.clearData(), PAGES_MS);
  // At the very last, since whatever still ran could write back what is gone.
  app.once('quit', () => deleteUserData(userDataRoot()));
  relaunch();
  app.exit(0);
}

function deleteUserData(folder: string): void {
  for (const name of entriesOf(folder)) {
    if (!PRESERVED_ENTRIES.includes(name)) deleteEntry(join(folder, name));
  }
}

/** The pages' processes may write a last file meanwhile, into a folder that was just emptied. */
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
