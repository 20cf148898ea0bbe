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

/** The popup in the feed, even if it was already shown. */
let announced: StartupPopup | null = null;
let refreshing = false;

/** Reads the feed, and pushes a new popup to the main window. Never rejects. */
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
    const unseen = await getStartupPopup();
    if (unseen) logger.info(`notices: popup ${unseen.id} is live (${reason})`);
    pushTo('main', IpcChannel.app.startupPopup, unseen);
  } catch (error) {
    logger.warn(`notices: refresh failed (${(error as Error).message})`);
  } finally {
    refreshing = false;
  }
}

/** Returns the popup that the user hasn't seen yet. */
export async function getStartupPopup(): Promise<StartupPopup | null> {
  const popup = announced;
  if (!popup || (await wasPopupShown(popup.id))) return null;
  return (await isSkipped(popup)) ? null : popup;
}

async function isSkipped({ skipIf }: StartupPopup): Promise<boolean> {
  if (skipIf !== 'chatgpt-connected') return false;
  const { chatgptStatus } = await import('../llm/chatgpt/status');
  return chatgptReady(await chatgptStatus().catch(() => null));
}

/** Marks the popup as shown if its page has loaded. Returns whether it may be shown. */
export async function startupPopupLoaded(id: string): Promise<boolean> {
  const unseen = await getStartupPopup();
  if (unseen?.id !== id || !(await popupFrameLoadedOk())) return false;
  await markStartupPopupShown(id);
  return true;
}
