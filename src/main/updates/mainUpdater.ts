import { app, powerMonitor } from 'electron';
import { IpcChannel } from '#shared/ipc/contract';
import type { WhatsNew } from '#shared/ipc/program';
import { followSettings } from '../config/followSettings';
import { kezlinkRoomUp } from '../kezlink/session/status';
import { refreshNotices } from '../notices/notices';
import { startNextVersionHidden } from '../openAtLogin/loginLaunch';
import { onPageReady } from '../windows/mainWindow';
import { windowNamed } from '../windows/named';
import { pushWhenReady } from '../windows/pushWhenReady';
import { updaterLog } from './log';
import { isOccupied } from './occupied';
import { scheduleMove } from './oldInstall/atStart';
import { Updater } from './updater';
import { findWhatsNew } from './whatsNew';

const PERIODIC_CHECK_INTERVAL_MS = 30 * 60_000;
const MIN_BACKGROUND_GAP_MS = 5 * 60_000;

const AWAY_POLL_MS = 60_000;
const AWAY_AFTER_S = 5 * 60;

/** The updater of the main window. */
export const updater = new Updater(pushWhenReady);

let checkedAt = 0;
let awayTimer: NodeJS.Timeout | undefined;

/** Starts to look for updates regularly. */
export async function startUpdates(): Promise<void> {
  await followSettings(['advanced_updates'], (config) =>
    updater.setPrereleases(config.advanced_updates),
  );
  onPageReady(() => updater.pushUpdateReady());
  void takeWhatsNew().then((news) => news && pushWhenReady(IpcChannel.app.whatsNew, news));
  checkedAt = Date.now();
  void updater.look({ isShown: true });
  scheduleMove(updater);

  setInterval(() => void lookAgain('periodic'), PERIODIC_CHECK_INTERVAL_MS).unref();
  awayTimer = setInterval(installWhileAway, AWAY_POLL_MS).unref();
  app.on('browser-window-focus', () => void lookAgain('window-focus'));
  powerMonitor.on('resume', () => void lookAgain('resume'));
  powerMonitor.on('unlock-screen', () => void lookAgain('unlock-screen'));
}

/** Whether an update would be installed if the program quit now, without disturbing the user. */
export const waitsForQuit = (): boolean => updater.isReady() && !isOccupied() && !kezlinkRoomUp();

/**
 * Installs an update while the window is hidden and nobody uses the computer. Some users never quit
 * the program, because it opens at login for the companion's room.
 */
function installWhileAway(): void {
  const isSeen = windowNamed('main')?.isVisible() === true;
  if (!updater.isReady() || isSeen || isOccupied()) return;
  if (powerMonitor.getSystemIdleTime() < AWAY_AFTER_S) return;
  // Try only once, even if the program doesn't end.
  clearInterval(awayTimer);
  updaterLog.info('updater: nobody is there, so the update is installed');
  startNextVersionHidden();
  void updater.install();
}

let whatsNew: Promise<WhatsNew | null> | undefined;

/** Returns the news of the running version. After an update, only the first call gets them. */
export async function takeWhatsNew(): Promise<WhatsNew | null> {
  whatsNew ??= findWhatsNew().catch((error: Error) => {
    updaterLog.warn(`updater: what's-new check failed (${error.message})`);
    return null;
  });
  const news = whatsNew;
  whatsNew = Promise.resolve(null);
  return news;
}

/** Looks for updates because the user asked. */
export async function checkNow(): Promise<void> {
  checkedAt = Date.now();
  void refreshNotices('manual');
  await updater.look({ isShown: true });
}

async function lookAgain(reason: string): Promise<void> {
  // Use the absolute difference, so that a clock that was set back doesn't block the check.
  if (Math.abs(Date.now() - checkedAt) < MIN_BACKGROUND_GAP_MS) return;
  checkedAt = Date.now();
  void refreshNotices(reason);
  updaterLog.info(`updater: background re-check (${reason})`);
  await updater.look({ isShown: false });
}
