import { setTimeout as sleep } from 'node:timers/promises';
import { app, BrowserWindow, type Event } from 'electron';
import { outlastsWindows } from '../openAtLogin/loginLaunch';
import { drainScopedWrites } from '../profile/barrier';
import { noteNeutralExit } from '../run/bootGuard';
import { relaunch } from '../run/relaunch';
import { endStage, type Stage } from '../service/endings';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { fileJobsDone } from '../storage/fileLock';
import { reportOnboardingAbandoned } from '../telemetry/onboardingFunnel';
import { answerRequestsWith } from '../windows/reveal';

const SESSIONS_MS = 1500;

interface Step {
  name: string;
  /** The longest time that the next step waits for this one. */
  ms: number;
  run: (ms: number) => Promise<unknown>;
}

const end = (stage: Stage, ms: number): Step => ({
  name: stage,
  ms,
  run: (ms) => endStage(stage, 'app_quit', ms),
});

/** The steps of a quit, in order. The quit continues after failures and time limits. */
const steps: Step[] = [
  { name: 'pages', ms: 2000, run: finishPageCalls },
  end('sessions', SESSIONS_MS),
  // Leaves time to kill the room's process: a frozen room would stay on the desktop.
  end('room', 2500),
  // After the sessions, whose ends are still tracked.
  end('analytics', 2500),
  end('bots', 4000),
  end('servers', 3000),
  { name: 'records', ms: 2000, run: () => drainScopedWrites() },
  // Enough for a slow disk. More time wouldn't help with a dead one.
  { name: 'files', ms: 5000, run: finishFiles },
];

let ending = false;

/** Whether the program is quitting, and must start nothing new. */
export const isEnding = (): boolean => ending;

export function quitInOrder(event: Event): void {
  event.preventDefault();
  if (ending) return;
  ending = true;
  // If the user opens the program during the quit, start it again afterwards.
  answerRequestsWith(relaunch);
  for (const window of BrowserWindow.getAllWindows()) {
    // On a Mac, hiding a fullscreen window leaves a black screen.
    if (process.platform !== 'darwin' || !window.isFullScreen()) window.hide();
  }
  void endAll().finally(exit);
}

/** Handles a shutdown or log-off of Windows, which ends programs without a quit. */
export function endWithSession(window: BrowserWindow): void {
  // The user may still cancel the shutdown, so end only the sessions.
  window.on('query-session-end', () => void endStage('sessions', 'app_quit', SESSIONS_MS));
  window.on('session-end', noteNeutralExit);
}

/** Waits until the pages' earlier calls have arrived: each page answers this script after them. */
async function finishPageCalls(): Promise<void> {
  const windows = BrowserWindow.getAllWindows();
  await Promise.allSettled(windows.map((it) => it.webContents.executeJavaScript('0')));
}

const waitsForFiles = () =>
  process.getActiveResourcesInfo().some((resource) => resource.startsWith('FSReq'));

async function finishFiles(): Promise<void> {
  await fileJobsDone();
  while (waitsForFiles()) await sleep(50);
}

/** Kills the process if a file operation hangs. A normal exit would wait forever. */
function exit(): void {
  if (waitsForFiles()) process.kill(process.pid, 'SIGKILL');
  else app.exit(0);
}

export async function endAll(): Promise<void> {
  for (const { name, ms, run } of steps) {
    const work = run(ms).catch((error: Error) =>
      logger.warn(`quit: ${name} failed: ${error.message}`),
    );
    if (!(await settlesWithin(work, ms))) logger.warn(`quit: ${name} still running after ${ms}ms`);
  }
}

/** On a Mac, keeps the program open without windows, unless an update waits for the quit. */
export function quitWithoutWindows(): void {
  if (process.platform === 'darwin') {
    reportOnboardingAbandoned('window_closed');
    void quitForUpdate();
  } else if (!outlastsWindows()) app.quit();
}

async function quitForUpdate(): Promise<void> {
  const { waitsForQuit } = await import('../updates/mainUpdater');
  if (!waitsForQuit()) return;
  logger.info('update ready and last window closed: quitting so it installs');
  app.quit();
}
