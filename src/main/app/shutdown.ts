import { app, BrowserWindow, type Event } from 'electron';
import { stopWaiting } from '../hosted/withTimeout';
import { outlastsWindows } from '../openAtLogin/loginLaunch';
import { drainScopedWrites } from '../profile/barrier';
import { noteNeutralExit } from '../run/bootGuard';
import { relaunch } from '../run/relaunch';
import { endStage, type Stage } from '../service/endings';
import { logger } from '../service/log';
import { pause } from '../service/pause';
import { settlesWithin } from '../service/settlesWithin';
import { fileJobs, fileWrites } from '../storage/fileJobs';
import { reportOnboardingAbandoned } from '../telemetry/onboardingFunnel';
import { finishPage } from '../windows/finishPage';
import { hideWindow } from '../windows/hideWindow';
import { answerRequestsWith } from '../windows/reveal';

const SESSIONS_MS = 1500;
/** How long a quit waits for the hosted service. The next start repeats what is missing there. */
const HOSTED_MS = 1500;
/** How long a quit waits for reads that make no progress. */
const HANGING_READS_MS = 5000;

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
  { name: 'pages', ms: 5000, run: finishPages },
  end('sessions', SESSIONS_MS),
  // Leaves time to kill the room's process: a frozen room would stay on the desktop.
  end('room', 2500),
  // After the sessions, whose ends are still tracked.
  end('analytics', 2500),
  end('bots', 4000),
  end('servers', 3000),
  // Hidden pages would go on loading, and delay the last writes.
  { name: 'windows', ms: 1000, run: closeWindows },
  { name: 'records', ms: 2000, run: () => drainScopedWrites() },
  // Also leaves Chromium time to write the pages' storage, in case the process must be killed.
  { name: 'names', ms: 1000, run: finishLookups },
  // Last, because a killed process loses its writes. During a backup or a virus scan, a disk may
  // need many seconds for a single file.
  { name: 'files', ms: 30_000, run: finishFiles },
];

let ending = false;

/** Whether the program is quitting, and must start nothing new. */
export const isEnding = (): boolean => ending;

export function quitInOrder(event: Event): void {
  event.preventDefault();
  if (ending) return;
  for (const window of BrowserWindow.getAllWindows()) hideWindow(window);
  // If a file operation hangs, a normal exit would wait forever.
  void endAll().finally(() => (filesHang ? kill() : exit()));
}

/** Handles a shutdown or log-off of Windows, which ends programs without a quit. */
export function endWithSession(window: BrowserWindow): void {
  // The user may still cancel the shutdown, so end only the sessions.
  window.on('query-session-end', () => void endStage('sessions', 'app_quit', SESSIONS_MS));
  window.on('session-end', noteNeutralExit);
}

async function finishPages(): Promise<void> {
  await Promise.allSettled(BrowserWindow.getAllWindows().map(finishPage));
}

async function closeWindows(): Promise<void> {
  for (const window of BrowserWindow.getAllWindows()) window.destroy();
}

const countActive = (kind: string) =>
  process.getActiveResourcesInfo().filter((resource) => resource.startsWith(kind)).length;
const countOpenRequests = () => countActive('FSReq');
const isLookingUp = () => countActive('GetAddrInfoReq') > 0;

let filesHang = false;

/** Waits for all reads and writes. Rejects if they make no progress, but gives writes more time. */
async function finishFiles(): Promise<void> {
  let requests = countOpenRequests();
  let lastProgress = performance.now();
  while (requests > 0 || fileWrites.isAny() || fileJobs.isAny()) {
    filesHang = requests > 0;
    await pause(50);
    const left = countOpenRequests();
    // A job without a request waits for something else, such as the network.
    const isWriting = fileWrites.isAny() || (left > 0 && fileJobs.isAny());
    if (left < requests || isWriting) lastProgress = performance.now();
    requests = left;
    if (performance.now() - lastProgress >= HANGING_READS_MS) {
      throw new Error(`no progress in ${HANGING_READS_MS}ms`);
    }
  }
  filesHang = false;
}

/** Waits until no name of a server is being looked up. */
async function finishLookups(): Promise<void> {
  while (isLookingUp()) await pause(50);
}

const kill = () => process.kill(process.pid, 'SIGKILL');

/**
 * Ends the process. A normal exit waits for lookups of names, which take half a minute without a
 * connection (libuv issue 364). So kill the process if there is one.
 */
export function exit(): void {
  if (isLookingUp()) app.once('quit', kill);
  app.exit(0);
}

/** Ends everything that runs, but not yet the process. */
export async function endAll(): Promise<void> {
  ending = true;
  // If the user opens the program during the quit, start it again afterwards.
  answerRequestsWith(relaunch);
  setTimeout(stopWaiting, HOSTED_MS);
  for (const { name, ms, run } of steps) {
    const work = run(ms).catch((error: Error) =>
      logger.warn(`quit: ${name} failed: ${error.message}`),
    );
    if (!(await settlesWithin(work, ms))) logger.warn(`quit: ${name} still running after ${ms}ms`);
  }
}

/** On a Mac, keeps the program open without windows, unless an update waits for the quit. */
export function quitWithoutWindows(): void {
  if (ending) return;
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
