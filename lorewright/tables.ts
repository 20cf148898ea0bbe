/** The lines of a text. */
export const lines = (text: string): string[] => text.trim().split('\n');

/** The cells of a table, in which "|" stands between them. */
export const cells = (text: string): string[][] =>
  lines(text).map((line) => line.split('|').map((cell) => cell.trim()));

/** The words of a cell, with commas between them. */
export const tagsIn = <Tag extends string>(cell = ''): Tag[] =>
  cell.split(', ').filter(Boolean) as Tag[];

/** Lines that have tags after a "|". */
export const tagged = <Tag extends string>(text: string) =>
  cells(text).map(([text = '', tags]) => ({ text, tags: tagsIn<Tag>(tags) }));
