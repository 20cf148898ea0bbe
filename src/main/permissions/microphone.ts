import { systemPreferences } from 'electron';
import { logger } from '../service/log';

/** Windows blocks the microphone for all desktop programs with one switch, without asking. */
export function warnOfBlockedMicrophone(): void {
  if (process.platform !== 'win32') return;
  const status = systemPreferences.getMediaAccessStatus('microphone');
  if (status === 'granted') return;
  logger.warn(
    `microphone access status: ${status}. Voice calls will fail until "Let desktop apps access your microphone" is enabled in Windows Settings (Privacy & security > Microphone).`,
  );
}
