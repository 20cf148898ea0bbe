import { app, BrowserWindow } from 'electron';
import { kezlinkRoomUp, onKezlinkHostStatus } from '../kezlink/session/status';
import {
  isHiddenAtLogin,
  isLoginLaunch,
  LOGIN_ARG,
  noteLoginLaunch,
  onceWindowShown,
} from '../run/atLogin';
import { noteNeutralExit } from '../run/bootGuard';
import { capture } from '../telemetry/analytics';
import { LoginItem, log } from './loginItem';
import { readRecord, writeRecord } from './record';
import { bindOpenAtLogin, openAtLoginState, syncOpenAtLoginAtLaunch } from './setting';

const MAX_UPDATE_MS = 10 * 60_000;

/**
 * Sets up opening at login. It only serves the companion's room, so it needs a system that supports
 * rooms.
 */
export function startOpenAtLoginAtReady(
  { kezlinkSupported }: { kezlinkSupported: boolean },
  shell: Pick<typeof app, 'isPackaged' | 'getLoginItemSettings' | 'setLoginItemSettings'> = app,
  { platform, execPath, argv }: Pick<typeof process, 'platform' | 'execPath' | 'argv'> = process,
): void {
  const hasLoginItems = platform === 'win32' || platform === 'darwin';
  const supported = kezlinkSupported && shell.isPackaged && hasLoginItems;
  bindOpenAtLogin(supported ? new LoginItem(shell, platform, execPath) : null);
  syncOpenAtLoginAtLaunch();

  const atLogin =
    platform === 'darwin'
      ? readRecord().open_at_login && shell.getLoginItemSettings().wasOpenedAtLogin
      : platform === 'win32' && argv.includes(LOGIN_ARG);
  noteLoginLaunch(atLogin || wasHiddenBeforeUpdate());
  if (!isLoginLaunch()) return;
  log('login launch: the window stays hidden');
  const startedAt = Date.now();
  onceWindowShown((via) =>
    capture('kezlink_login_launch_opened', { via, after_ms: Date.now() - startedAt }),
  );
}

/** Makes the next version start without a window, if an update starts it now. */
export function startNextVersionHidden(): void {
  const replaced_unseen = { version: app.getVersion(), at: Date.now() };
  writeRecord({ ...readRecord(), replaced_unseen });
}

function wasHiddenBeforeUpdate(): boolean {
  const { replaced_unseen: replaced, ...record } = readRecord();
  if (!replaced) return false;
  writeRecord(record);
  return replaced.version !== app.getVersion() && Date.now() - replaced.at < MAX_UPDATE_MS;
}

/** Quits after a login if there is no room to show and the window wasn't opened. */
export function quitIfNothingToShow(): void {
  if (!isHiddenAtLogin() || kezlinkRoomUp()) return;
  log('login launch: nothing to show, quitting quietly');
  noteNeutralExit();
  app.quit();
}

/**
 * Call this once the start has tried to restore the room. A program that only runs for the room
 * then ends with it.
 */
export function quitWithRoom(): void {
  if (isLoginLaunch()) {
    const outcome = kezlinkRoomUp() ? 'room' : 'nothing_to_show';
    capture('kezlink_login_launch', { outcome, opened: !isHiddenAtLogin() });
  }
  quitIfNothingToShow();
  onKezlinkHostStatus(async () => {
    // Wait, because another room may replace this one.
    const { kezlinkHostIdle } = await import('../kezlink/session/start');
    await kezlinkHostIdle();
    quitIfNothingToShow();
    if (staysForRoom && !kezlinkRoomUp() && BrowserWindow.getAllWindows().length === 0) {
      log('her room ended with no window open, quitting');
      app.quit();
    }
  });
}

let staysForRoom = false;

/** Whether the program keeps running for the room after its last window has closed. */
export function outlastsWindows(platform = process.platform): boolean {
  const isForRoom = isLoginLaunch() || openAtLoginState().enabled;
  staysForRoom = platform === 'win32' && kezlinkRoomUp() && isForRoom;
  return staysForRoom;
}
