import { app } from 'electron';
import { chatgptReady } from '#shared/chatgpt';
import { IpcChannel } from '#shared/ipc/contract';
import type { StartupPopup } from '#shared/ipc/program';
import { logger } from '../service/log';
import { pushTo } from '../windows/push';
import { fetchFeed, popupOrigins } from './feed';
import { coerceStartupPopup } from './popupEntry';
import { popupFrameLoadedOk } from './popupFrame';
import { markStartupPopupShown, wasPopupShown } from './store';

/** What the feed announces, whether it was shown or not. */
let announced: StartupPopup | null = null;
let refreshing = false;

/** Reads the feed again, and tells the main window when another popup is due. Never fails. */
export async function refreshNotices(reason: string): Promise<void> {
  if (refreshing) return;
  refreshing = true;
  try {
    const feed = await fetchFeed();
    if (!feed) {
      logger.info(`notices: refresh (${reason}) found no usable feed`);
      return;
    }
    const before = announced?.id;
    announced = coerceStartupPopup(feed.popup, {
      appVersion: app.getVersion(),
      now: Date.now(),
      origins: popupOrigins(),
    });
    if (announced?.id === before) return;
    const owed = await getStartupPopup();
    if (owed) logger.info(`notices: popup ${owed.id} is live (${reason})`);
    pushTo('main', IpcChannel.app.startupPopup, owed);
  } catch (error) {
    logger.warn(`notices: refresh failed (${(error as Error).message})`);
  } finally {
    refreshing = false;
  }
}

/** The popup that the user has yet to see. */
export async function getStartupPopup(): Promise<StartupPopup | null> {
  const popup = announced;
  if (!popup || (await wasPopupShown(popup.id))) return null;
  return (await isForOthers(popup)) ? null : popup;
}

async function isForOthers({ skipIf }: StartupPopup): Promise<boolean> {
  if (skipIf !== 'chatgpt-connected') return false;
  const { chatgptStatus } = await import('../llm/chatgpt/status');
  return chatgptReady(await chatgptStatus().catch(() => null));
}

/** Records the popup as shown, and answers whether the page may show it now. */
export async function startupPopupLoaded(id: string): Promise<boolean> {
  const owed = await getStartupPopup();
  if (owed?.id !== id || !(await popupFrameLoadedOk())) return false;
  await markStartupPopupShown(id);
  return true;
}
