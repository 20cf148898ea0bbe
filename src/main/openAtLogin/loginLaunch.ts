import { app } from 'electron';
import { noteNeutralExit } from '../app/bootGuard';
import { setSecondLaunchHandler } from '../windows/launch';
import { LOGIN_ARG, LoginItem, log } from './loginItem';
import { readRecord } from './record';
import { bindOpenAtLogin, syncOpenAtLoginAtLaunch } from './setting';

let hidden = false;

/** Whether the system started the program at login, and nobody has asked for its window since. */
export const isHiddenAtLogin = () => hidden;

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

  hidden =
    platform === 'darwin'
      ? readRecord().open_at_login && shell.getLoginItemSettings().wasOpenedAtLogin
      : platform === 'win32' && argv.includes(LOGIN_ARG);
  if (!hidden) return;
  log('login launch: the window stays hidden');
  // For as long as the start takes; the window then shows itself as usual.
  setSecondLaunchHandler(() => {
    hidden = false;
    return false;
  });
}

/** Ends a start that has nothing to show but a window that nobody asked for. */
export function endUnseenLoginLaunch(): void {
  if (!hidden) return;
  log('login launch: nothing to show, quitting quietly');
  noteNeutralExit();
  app.quit();
}
