import { logger } from '../service/log';
import { isEnding } from './shutdown';

export interface Step {
  name: string;
  run: () => unknown;
  /** By default a failure ends the start. */
  onFailure?: 'log';
}

/** Runs what a start does, each step after the one before. A quit meanwhile ends it. */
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
