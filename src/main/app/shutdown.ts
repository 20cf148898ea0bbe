import { app, BrowserWindow, type Event } from 'electron';
import { drainScopedWrites } from '../profile/barrier';
import { relaunch } from '../run/relaunch';
import { endStage, type Stage } from '../service/endings';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { fileJobsDone } from '../storage/fileLock';
import { answerRequestsWith } from '../windows/reveal';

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
  end('sessions', 1500),
  end('room', 1500),
  // Still hears how the sessions ended.
  end('analytics', 2500),
  end('bots', 4000),
  end('servers', 3000),
  { name: 'records', ms: 2000, run: () => drainScopedWrites() },
  { name: 'files', ms: 1000, run: fileJobsDone },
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
  for (const window of BrowserWindow.getAllWindows()) window.hide();
  void endAll().finally(() => app.exit(0));
}

export async function endAll(): Promise<void> {
  for (const { name, ms, run } of steps) {
    const work = run(ms).catch((error: Error) =>
      logger.warn(`quit: ${name} failed: ${error.message}`),
    );
    if (!(await settlesWithin(work, ms))) logger.warn(`quit: ${name} still running after ${ms}ms`);
  }
}

/** A Mac's programs stay open without a window. */
export function quitWithoutWindows(): void {
  if (process.platform !== 'darwin') app.quit();
}
