/** The log of one service, each line under its tag. */
export function loggerFor(tag: string) {
  const write = (level: 'log' | 'warn' | 'error') => (message: string) =>
    console[level](`[${tag}] ${message}`);
  return { info: write('log'), warn: write('warn'), error: write('error') };
}

/** The main process's log: information to standard output, the rest to standard error. */
export const logger = loggerFor('kez');

/** What a log that users send in may say of an error: messages can hold names and paths. */
export const errorName = (error: unknown): string =>
  error instanceof Error ? error.name : typeof error;
