import { fileJobs } from './fileJobs';

const lastJobs = new Map<string, Promise<void>>();

/**
 * Runs the jobs for one path one after another, in order. A job must not wait for another job on
 * its own path: both would wait forever.
 */
export function withFileLock<T>(filePath: string, fn: () => Promise<T>): Promise<T> {
  const run = (lastJobs.get(filePath) ?? Promise.resolve()).then(fn);
  const settled = () => {};
  lastJobs.set(filePath, run.then(settled, settled));
  return fileJobs.track(run);
}

/** Locks several files. All callers must name them in the same order, or they block each other. */
export const withFileLocks = <T>(filePaths: readonly string[], fn: () => Promise<T>): Promise<T> =>
  filePaths.reduce((next, path) => () => withFileLock(path, next), fn)();
