import { logger } from '../service/log';
import { isEnding } from './shutdown';

export interface Step {
  name: string;
  run: () => unknown;
  /** By default, a failure stops all further steps. */
  onFailure?: 'log';
}

/** Runs the steps one after another. Stops if the program quits. */
export async function runSteps(steps: readonly Step[]): Promise<void> {
  for (const { name, run, onFailure } of steps) {
    if (isEnding()) return;
    try {
      await run();
    } catch (error) {
      if (!onFailure) throw error;
      logger.warn(`${name} failed: ${(error as Error).message}`);
    }
  }
}
