/**
 * A block of code, code within a line, an address that may be opened, strong words and stressed ones;
 * each has its own group.
 */
export const PARTS = new RegExp(
  [
    /\n*```(?:[\w+-]*\n)?([\s\S]+?)\n?```\n*/,
    /`([^`\n]+)`/,
    /((?:https:\/\/|\bwww\.)[^\s<>"`]*[^\s<>"`.,:;!?'…)\]。、，！？）」])/,
    /(?<![\w*])\*\*(?=\S)([^*\n]+)(?<=\S)\*\*(?![\w*])/,
    /(?<![\w*])\*(?=\S)([^*\n]+)(?<=\S)\*(?![\w*])/,
  ]
    .map(({ source }) => source)
    .join('|'),
  'g',
);

/** A message as it is read: its words without the marks around them. */
export const withoutMarks = (text: string): string =>
  text.replace(PARTS, (_, ...groups: string[]) => groups.slice(0, 5).find(Boolean) ?? '');
