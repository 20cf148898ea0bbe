import { app, BrowserWindow } from 'electron';
import { kezlinkRoomUp, onKezlinkHostStatus } from '../kezlink/session/status';
import {
  isHiddenAtLogin,
  isLoginLaunch,
  LOGIN_ARG,
  noteLoginLaunch,
  onceSeen,
} from '../run/atLogin';
import { noteNeutralExit } from '../run/bootGuard';
import { capture } from '../telemetry/analytics';
import { LoginItem, log } from './loginItem';
import { readRecord, writeRecord } from './record';
import { bindOpenAtLogin, openAtLoginState, syncOpenAtLoginAtLaunch } from './setting';

const LONGEST_UPDATE_MS = 10 * 60_000;

/** The program opens at login for the companion's room alone, so only where there can be one. */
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
  noteLoginLaunch(atLogin || hasReplacedUnseen());
  if (!isLoginLaunch()) return;
  log('login launch: the window stays hidden');
  const startedAt = Date.now();
  onceSeen((via) =>
    capture('kezlink_login_launch_opened', { via, after_ms: Date.now() - startedAt }),
  );
}

/** Has the next version come up as at login, without a window, if an update starts it now. */
export function stayUnseen(): void {
  const replaced_unseen = { version: app.getVersion(), at: Date.now() };
  writeRecord({ ...readRecord(), replaced_unseen });
}

function hasReplacedUnseen(): boolean {
  const { replaced_unseen: replaced, ...record } = readRecord();
  if (!replaced) return false;
  writeRecord(record);
  return replaced.version !== app.getVersion() && Date.now() - replaced.at < LONGEST_UPDATE_MS;
}

/** Ends a start that has nothing to show but a window that nobody asked for. */
export function endUnseenLoginLaunch(): void {
  if (!isHiddenAtLogin() || kezlinkRoomUp()) return;
  log('login launch: nothing to show, quitting quietly');
  noteNeutralExit();
  app.quit();
}

/** Once a start has brought her room back or not, whoever is there for that alone goes with it. */
export function lastAsLongAsRoom(): void {
  if (isLoginLaunch()) {
    const outcome = kezlinkRoomUp() ? 'room' : 'nothing_to_show';
    capture('kezlink_login_launch', { outcome, opened: !isHiddenAtLogin() });
  }
  endUnseenLoginLaunch();
  onKezlinkHostStatus(async () => {
    // Another room may take the place of the one that goes.
    const { kezlinkHostIdle } = await import('../kezlink/session/start');
    await kezlinkHostIdle();
    endUnseenLoginLaunch();
    if (staysForRoom && !kezlinkRoomUp() && BrowserWindow.getAllWindows().length === 0) {
      log('her room ended with no window open, quitting');
      app.quit();
    }
  });
}

let staysForRoom = false;

/** Whether the program goes on for her room when its last window has closed. */
export function outlastsWindows(platform = process.platform): boolean {
  const isForRoom = isLoginLaunch() || openAtLoginState().enabled;
  staysForRoom = platform === 'win32' && kezlinkRoomUp() && isForRoom;
  return staysForRoom;
}
