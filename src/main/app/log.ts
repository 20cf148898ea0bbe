const write =
  (print: (line: string) => void) =>
  (message: string): void =>
    print(`[kez] ${message}`);

/** The main process's log: information to standard output, the rest to standard error. */
export const logger = {
  info: write(console.log),
  warn: write(console.warn),
  error: write(console.error),
};
