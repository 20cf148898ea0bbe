import { app } from 'electron';
import { cacheMyCloudCharacters } from '../companions/cloud/localCopies';
import { currentUserId } from '../profile/scope';
import { syncAccountName } from './accountName';

const PAUSE_MS = 5 * 60_000;

/**
 * Downloads what the user has changed on other computers when they return to this one. The program
 * may have been open here for days.
 */
export function followOtherComputers(): void {
  let checkedAt = Date.now();
  app.on('browser-window-focus', () => {
    if (Date.now() - checkedAt < PAUSE_MS) return;
    checkedAt = Date.now();
    void syncAccountName();
    void cacheMyCloudCharacters(currentUserId());
  });
}
