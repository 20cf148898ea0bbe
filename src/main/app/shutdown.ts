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
  /** How long the next step waits for this one at most. */
  ms: number;
  run: (ms: number) => Promise<unknown>;
}

const end = (stage: Stage, ms: number): Step => ({
  name: stage,
  ms,
  run: (ms) => endStage(stage, 'app_quit', ms),
});

/** What a quit does, in this order. No failure and no silence keeps the program from ending. */
const steps: Step[] = [
  { name: 'pages', ms: 2000, run: hearPages },
  end('sessions', SESSIONS_MS),
  // Time for its host to end by itself, or else to be ended: a frozen room would stay behind.
  end('room', 2500),
  // Still hears how the sessions ended.
  end('analytics', 2500),
  end('bots', 4000),
  end('servers', 3000),
  { name: 'records', ms: 2000, run: () => drainScopedWrites() },
  // A slow disk still gets there; a dead one wouldn't with more time either.
  { name: 'files', ms: 5000, run: finishFiles },
];

let ending = false;

/** Whether the program is on its way out, and begins nothing new. */
export const isEnding = (): boolean => ending;

export function quitInOrder(event: Event): void {
  event.preventDefault();
  if (ending) return;
  ending = true;
  // This run takes the launch from whoever opens the program again by now: they get the next one.
  answerRequestsWith(relaunch);
  for (const window of BrowserWindow.getAllWindows()) {
    // A Mac would show a black screen in place of a full one.
    if (process.platform !== 'darwin' || !window.isFullScreen()) window.hide();
  }
  void endAll().finally(exit);
}

/** Windows ends programs at a shutdown or a log-off without asking them to quit. */
export function endWithSession(window: BrowserWindow): void {
  // The user may still call it off, so only what would be lost ends here.
  window.on('query-session-end', () => void endStage('sessions', 'app_quit', SESSIONS_MS));
  window.on('session-end', noteNeutralExit);
}

/** A busy program may hear of the quit first: a page answers after all that it had asked for before. */
async function hearPages(): Promise<void> {
  const windows = BrowserWindow.getAllWindows();
  await Promise.allSettled(windows.map((it) => it.webContents.executeJavaScript('0')));
}

const waitsForFiles = () =>
  process.getActiveResourcesInfo().some((resource) => resource.startsWith('FSReq'));

async function finishFiles(): Promise<void> {
  await fileJobsDone();
  while (waitsForFiles()) await sleep(50);
}

/** A file that a dead disk doesn't give back would hold an orderly exit up for ever. */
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

/** A Mac's programs stay open without a window, unless an update waits for their end. */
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
