/** Returns a logger that starts each line with the service's tag. */
export function loggerFor(tag: string) {
  const write = (level: 'log' | 'warn' | 'error') => (message: string) =>
    console[level](`[${tag}] ${message}`);
  return { info: write('log'), warn: write('warn'), error: write('error') };
}

/** The main process's log: information to standard output, the rest to standard error. */
export const logger = loggerFor('kez');

/** Returns only the error's name, since messages can contain names and paths. */
export const errorName = (error: unknown): string =>
  error instanceof Error ? error.name : typeof error;
