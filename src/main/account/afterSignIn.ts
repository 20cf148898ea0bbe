import { syncLibraryRoster } from '../companions/cloud/roster';
import { resume } from '../companions/cloud/syncWorker';
import { remoderateResetSharedCharactersOnSignIn } from '../companions/world/publishing';
import { applyCloudDefaultForSignIn } from '../llm/backendKind';
import { logger } from '../service/log';
import { capture, identifyUser } from '../telemetry/analytics';
import { syncAccountName } from './accountName';
import { forgetLocalImportOffer } from './import/offers';
import { reconcileLocalOwnershipOnSignIn } from './ownership';

interface Step {
  name: string;
  run: (userId: string) => unknown;
  /** Also runs if the user was still signed in when the program started. */
  onReturn?: true;
}

/** The steps after a user's profile has opened. Each one can fail alone. */
const steps: Step[] = [
  { name: 'import offer', run: forgetLocalImportOffer },
  { name: 'cloud-default', run: applyCloudDefaultForSignIn },
  { name: 'reconcile', run: reconcileLocalOwnershipOnSignIn, onReturn: true },
  { name: 'uploads', run: () => void resume().catch(() => {}), onReturn: true },
  { name: 'profile name', run: syncAccountName, onReturn: true },
  { name: 'analytics', run: trackSignIn },
  {
    name: 'published companions',
    run: (userId) => void remoderateResetSharedCharactersOnSignIn(userId),
    onReturn: true,
  },
  { name: 'roster', run: () => void syncLibraryRoster('sign-in') },
];

/** Runs the steps for a user. Stops if another account signs in. */
export async function afterSignIn(
  userId: string,
  { returning, isCurrent }: { returning: boolean; isCurrent: () => boolean },
): Promise<void> {
  for (const { name, run, onReturn } of steps) {
    if (returning && !onReturn) continue;
    if (!isCurrent()) return;
    try {
      await run(userId);
    } catch (error) {
      logger.warn(`sign-in ${name} failed: ${(error as Error).message}`);
    }
  }
}

async function trackSignIn(userId: string): Promise<void> {
  await identifyUser(userId);
  capture('signed_in');
}
