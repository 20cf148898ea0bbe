/** The lines of a text. */
export const lines = (text: string): string[] => text.trim().split('\n');

/** The cells of a table, in which "|" stands between them. */
export const cells = (text: string): string[][] =>
  lines(text).map((line) => line.split('|').map((cell) => cell.trim()));
