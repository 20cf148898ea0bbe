import { app } from 'electron';
import { isHiddenAtLogin, LOGIN_ARG, setHiddenAtLogin } from '../run/atLogin';
import { noteNeutralExit } from '../run/bootGuard';
import { LoginItem, log } from './loginItem';
import { readRecord } from './record';
import { bindOpenAtLogin, syncOpenAtLoginAtLaunch } from './setting';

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

  const hidden =
    platform === 'darwin'
      ? readRecord().open_at_login && shell.getLoginItemSettings().wasOpenedAtLogin
      : platform === 'win32' && argv.includes(LOGIN_ARG);
  setHiddenAtLogin(hidden);
  if (hidden) log('login launch: the window stays hidden');
}

/** Ends a start that has nothing to show but a window that nobody asked for. */
export function endUnseenLoginLaunch(): void {
  if (!isHiddenAtLogin()) return;
  log('login launch: nothing to show, quitting quietly');
  noteNeutralExit();
  app.quit();
}
