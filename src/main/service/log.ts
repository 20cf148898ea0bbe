/** The log of one service, each line under its tag. */
export function loggerFor(tag: string) {
  const write = (print: (line: string) => void) => (message: string) =>
    print(`[${tag}] ${message}`);
  return { info: write(console.log), warn: write(console.warn), error: write(console.error) };
}

/** The main process's log: information to standard output, the rest to standard error. */
export const logger = loggerFor('kez');

/** What a log that users send in may say of an error: messages can hold names and paths. */
export const errorName = (error: unknown): string =>
  error instanceof Error ? error.name : typeof error;
