import { session, systemPreferences, type WebContents } from 'electron';
import { isOurPage } from '../ipc/pages';
import { logger } from '../service/log';

/** All that our pages may ask the system for; no other page gets anything. */
const GRANTED = ['media', 'audioCapture', 'microphone', 'clipboard-sanitized-write'];

export function grantPagePermissions(): void {
  const granted = (page: WebContents | null, permission: string, isMainFrame: boolean) =>
    GRANTED.includes(permission) && page !== null && isMainFrame && isOurPage(page, page.mainFrame);

  session.defaultSession.setPermissionRequestHandler((page, permission, answer, details) =>
    answer(granted(page, permission, details.isMainFrame)),
  );
  session.defaultSession.setPermissionCheckHandler((page, permission, _origin, details) =>
    granted(page, permission, details.isMainFrame),
  );
}

/** Windows refuses the microphone to every desktop program at once, without asking. */
export function warnOfBlockedMicrophone(): void {
  if (process.platform !== 'win32') return;
  const status = systemPreferences.getMediaAccessStatus('microphone');
  if (status === 'granted') return;
  logger.warn(
    `microphone access status: ${status}. Voice calls will fail until "Let desktop apps access your microphone" is enabled in Windows Settings (Privacy & security > Microphone).`,
  );
}
