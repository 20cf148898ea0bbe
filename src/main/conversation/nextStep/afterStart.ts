import { profileCheck } from '../../profile/barrier';
import { onceSeen } from '../../run/atLogin';
import { logger } from '../../service/log';

const LAUNCH_DELAY_MS = 10_000;

/** Once the user has arrived, looks at what the chats left open that the last quit ended. */
export function followUpChats(): void {
  const isOpen = profileCheck();
  const look = () => {
    if (!isOpen()) return;
    import('./pendingCheck')
      .then(({ runPendingQuitNextSteps }) => runPendingQuitNextSteps())
      .catch((error: Error) => logger.warn(`chats of the last run: ${error.message}`));
  };
  onceSeen(() => setTimeout(look, LAUNCH_DELAY_MS).unref());
}
