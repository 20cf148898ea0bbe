/** A neighbour that makes a star part of a formula. Chinese and Japanese have no spaces there. */
const LETTER = '[\\p{Script=Latin}\\p{Script=Cyrillic}\\d_*]';
const starred = (stars: string) =>
  new RegExp(`(?<!${LETTER})${stars}(?=\\S)([^*\\n]+)(?<=\\S)${stars}(?!${LETTER})`, 'u');

/** Chinese and Japanese text may follow a link without a space, so their punctuation ends it. */
const OUTSIDE_LINK = '\\s<>"`()\\p{Pi}\\p{Pf}。、，！？；：（）「」『』【】《》〈〉～〜';
/** Brackets belong to a link only in pairs, as in "Mercury_(planet)". */
const PAIR = `\\([^${OUTSIDE_LINK}]*\\)`;

/**
 * Matches a code block, inline code, a link, bold text or emphasised text. Each has a group of its
 * own.
 */
export const PARTS = new RegExp(
  [
    /\n*```(?:[\w+-]*\n)?([\s\S]+?)\n?```\n*/,
    /`([^`\n]+)`/,
    new RegExp(
      `((?:https://|\\bwww\\.)(?:[^${OUTSIDE_LINK}]|${PAIR})*(?:[^${OUTSIDE_LINK}.,:;!?'…\\]]|${PAIR}))`,
      'u',
    ),
    starred('\\*\\*'),
    starred('\\*'),
  ]
    .map(({ source }) => source)
    .join('|'),
  'gu',
);

/** Returns a message's text without its markup. */
export const withoutMarks = (text: string): string =>
  text.replace(PARTS, (_, block: string | undefined, ...parts: string[]) =>
    block ? `\n${block}\n` : (parts.slice(0, 4).find(Boolean) ?? ''),
  );
