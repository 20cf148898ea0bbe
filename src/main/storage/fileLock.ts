const tails = new Map<string, Promise<void>>();

/**
 * Runs the jobs of one path one after another, in the order they were asked for. Not re-entrant: a
 * job that waits for another job on its own path never ends.
 */
export function withFileLock<T>(filePath: string, fn: () => Promise<T>): Promise<T> {
  const run = (tails.get(filePath) ?? Promise.resolve()).then(fn);
  const settled = () => {};
  tails.set(filePath, run.then(settled, settled));
  return run;
}

/** Waits for the turn of several files. Whoever needs the same ones names them in the same order. */
export const withFileLocks = <T>(filePaths: readonly string[], fn: () => Promise<T>): Promise<T> =>
  filePaths.reduce((next, path) => () => withFileLock(path, next), fn)();

/** Settles once all jobs that were asked for by now have ended. */
export const fileJobsDone = () => Promise.all(tails.values());
