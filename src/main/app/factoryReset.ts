import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { app, session } from 'electron';
import { unregisterOpenAtLoginForReset } from '../openAtLogin/setting';
import { cleanupLegacyTraySettings } from '../openAtLogin/traySettings';
import { userDataRoot } from '../profile/scope';
import { relaunch } from '../run/relaunch';
import { logger } from '../service/log';
import { sleepSync } from '../service/pause';
import { settlesWithin } from '../service/settlesWithin';
import { erase, noteUnfinishedReset } from './erase';
import { endAll, exit } from './shutdown';

const PAGES_MS = 5000;
const TRIES = 50;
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
  exit();
}

/**
 * Retries for a while: pages' processes may still write files, and Windows refuses to delete those
 * that the program itself has open.
 */
function deleteUserData(folder: string): void {
  let names = entriesOf(folder).filter((name) => !PRESERVED_ENTRIES.includes(name));
  for (let tries = 0; names.length > 0 && tries < TRIES; tries++) {
    if (tries > 0) sleepSync(RETRY_MS);
    names = names.filter((name) => !erase(join(folder, name)));
  }
  if (names.length === 0) return;
  logger.warn(`factory reset: could not remove ${names.join(', ')}`);
  noteUnfinishedReset(folder, names);
}

function entriesOf(folder: string): string[] {
  try {
    return readdirSync(folder);
  } catch (error) {
    logger.warn(`factory reset: cannot read userData: ${(error as Error).message}`);
    return [];
  }
}
