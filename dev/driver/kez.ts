import { afterAll, afterEach, expect, inject, onTestFinished, TestRunner } from 'vitest';
import { Program, type ProgramOptions } from './program';

const running = new Map<Program, () => Promise<void>>();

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

afterEach(async ({ task }) => {
  const error = task.result?.errors?.[0];
  for (const kez of running.keys()) {
    const { log } = kez;
    if (error) error.message += `\n\nKez's log:\n${log}\nIts page:\n${await kez.describePage()}`;
    else expect(log, 'an error that nobody caught').not.toContain('uncaught: ');
  }
});

afterAll(async () => {
  for (const end of running.values()) await end();
});
