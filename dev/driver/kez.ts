import { inject, onTestFinished, TestRunner } from 'vitest';
import { Program, type ProgramOptions } from './program';

/** The running programs of the current test file, and how to end them. */
export const running = new Map<Program, () => Promise<void>>();

/**
 * Starts Kez for one test or, in `beforeAll`, for all tests of a file. Ends it afterwards, and
 * prints its log and what the page shows if the test fails.
 */
export async function startKez(options?: ProgramOptions): Promise<Program> {
  const kez = await Program.start(inject('program'), options);
  const end = async () => {
    running.delete(kez);
    await kez.end();
  };
  running.set(kez, end);
  if (TestRunner.getCurrentTest()) onTestFinished(end);
  return kez;
}
