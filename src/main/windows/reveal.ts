import { app } from 'electron';
import { endHiding, isHiddenAtLogin, LOGIN_ARG } from '../run/atLogin';
import { logger } from '../service/log';
import { windowNamed } from './named';

/** How the user asks for the program while it runs. */
type Via = 'second_launch' | 'dock' | 'notice' | 'sign_in' | 'room';

/** Until there was a main window, the first one is on its way and will show itself. */
let openAgain = (): void => {};
let answer = bringForward;

/** How to open the main window once it has been closed. */
export function reopenMainWindowWith(open: () => void): void {
  openAgain = open;
}

/** Answers all further requests in another way, for a program on its way out. */
export function answerRequestsWith(instead: () => void): void {
  answer = instead;
}

let takeFirstOpening = async (): Promise<boolean> => false;

/** Lets something go before the window of a program that was hidden since the login; true takes its place. */
export function beforeFirstOpening(take: () => Promise<boolean>): void {
  takeFirstOpening = take;
}

/** Brings the main window to the front, or opens it again; in safe mode, that is safe mode's. */
export function revealMainWindow(via: Via): void {
  const isFirst = isHiddenAtLogin();
  if (isFirst) {
    endHiding(via);
    logger.info(`login launch opened (${via})`);
  }
  // Whoever comes from a notice or from her room wants more than the window.
  if (!isFirst || via !== 'second_launch') answer(via);
  else void takeFirstOpening().then((taken) => taken || answer(via));
}

/** The program was launched again while this process runs. */
export function handleSecondLaunch(argv: string[]): void {
  // By the system at login, and not by the user.
  if (!argv.includes(LOGIN_ARG)) revealMainWindow('second_launch');
}

function bringForward(via: Via): void {
  // Only the Dock brings a Mac's program in front of the others by itself.
  if (via !== 'dock' && process.platform === 'darwin') app.focus({ steal: true });
  const window = windowNamed('main');
  if (!window) {
    openAgain();
  } else if (window.isMinimized()) {
    // A Mac's Dock has done so itself.
    if (via !== 'dock') window.restore();
  } else {
    if (!window.isVisible() && process.platform !== 'linux') window.setOpacity(1);
    window.show();
    window.focus();
  }
}
