/** Splits a text into its lines. */
export const lines = (text: string): string[] => text.trim().split('\n');

/** Splits each line of a table into its cells, at every "|". */
export const cells = (text: string): string[][] =>
  lines(text).map((line) => line.split('|').map((cell) => cell.trim()));

/** Splits a cell into its tags, at every comma. */
export const tagsIn = <Tag extends string>(cell = ''): Tag[] =>
  cell.split(', ').filter(Boolean) as Tag[];

/** Reads lines with tags after a "|". */
export const tagged = <Tag extends string>(text: string) =>
  cells(text).map(([text = '', tags]) => ({ text, tags: tagsIn<Tag>(tags) }));
