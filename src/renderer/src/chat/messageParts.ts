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

/** Returns a message's words without the marks around them. */
export const withoutMarks = (text: string): string =>
  text.replace(PARTS, (_, block: string | undefined, ...parts: string[]) =>
    block ? `\n${block}\n` : (parts.slice(0, 4).find(Boolean) ?? ''),
  );
