import { systemPreferences } from 'electron';
import { logger } from '../service/log';

/** Windows refuses the microphone to every desktop program at once, without asking. */
export function warnOfBlockedMicrophone(): void {
  if (process.platform !== 'win32') return;
  const status = systemPreferences.getMediaAccessStatus('microphone');
  if (status === 'granted') return;
  logger.warn(
    `microphone access status: ${status}. Voice calls will fail until "Let desktop apps access your microphone" is enabled in Windows Settings (Privacy & security > Microphone).`,
  );
}
