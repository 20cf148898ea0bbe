import { rm } from 'node:fs/promises';
import { afterAll, afterEach, inject, onTestFinished, TestRunner } from 'vitest';
import { install } from './install';
import { Program, type ProgramOptions } from './program';

interface KezOptions extends ProgramOptions {
  /** The file that the main process begins with, where a test brings its own. */
  main?: string;
}

const running = new Map<Program, () => Promise<void>>();

/**
 * Starts Kez for one test or, called in `beforeAll`, for all tests of the file. It ends by itself,
 * and a test that fails tells its log.
 */
export async function startKez({ main, ...options }: KezOptions = {}): Promise<Program> {
  const folder = main ? await install(main) : inject('program');
  const kez = await Program.start(folder, options);
  const end = async () => {
    running.delete(kez);
    await kez.end();
    if (main) await rm(folder, { recursive: true });
  };
  running.set(kez, end);
  if (TestRunner.getCurrentTest()) onTestFinished(end);
  return kez;
}

afterEach(({ task }) => {
  const error = task.result?.errors?.[0];
  if (error) for (const kez of running.keys()) error.message += `\n\nKez's log:\n${kez.log}`;
});

afterAll(async () => {
  for (const end of running.values()) await end();
});
