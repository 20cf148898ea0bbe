import { profileCheck } from '../../profile/barrier';
import { onceWindowShown } from '../../run/atLogin';
import { logger } from '../../service/log';

const LAUNCH_DELAY_MS = 10_000;

/** Asks about the sessions that the last quit ended, once the user sees the window. */
export function checkSessionsOfLastRun(): void {
  const isOpen = profileCheck();
  const look = () => {
    if (!isOpen()) return;
    import('./pendingCheck')
      .then(({ runPendingQuitNextSteps }) => runPendingQuitNextSteps())
      .catch((error: Error) => logger.warn(`chats of the last run: ${error.message}`));
  };
  onceWindowShown(() => setTimeout(look, LAUNCH_DELAY_MS).unref());
}
