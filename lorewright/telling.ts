export type Gender = 'female' | 'male' | 'other';

const WORDS: Record<Gender, Record<string, string>> = {
  female: { she: 'she', her: 'her', hers: 'hers', them: 'her', herself: 'herself' },
  male: { she: 'he', her: 'his', hers: 'his', them: 'him', herself: 'himself' },
  other: { she: 'they', her: 'their', hers: 'theirs', them: 'them', herself: 'themself' },
};

const PLURALS: Record<string, string> = {
  is: 'are',
  was: 'were',
  has: 'have',
  "isn't": "aren't",
  "hasn't": "haven't",
};

/**
 * Fills in a template for one person. Words in braces depend on the person: pronouns in the female
 * form ("them" for "I saw her"), and verbs, as in "{she knows}". Other names come from `facts`.
 */
export const fillTemplate = (
  text: string,
  gender: Gender,
  facts: Record<string, string> = {},
): string =>
  text.replace(/\{([^}]+)\}/g, (_, words: string) =>
    words
      .split(' ')
      .map((word) => facts[word] ?? inflect(word, gender))
      .join(' '),
  );

function inflect(word: string, gender: Gender): string {
  const pronoun = WORDS[gender][word.toLowerCase()];
  if (pronoun) return /^[A-Z]/.test(word) ? capitalize(pronoun) : pronoun;
  return gender === 'other' ? (PLURALS[word] ?? plural(word)) : word;
}

const plural = (verb: string): string =>
  verb
    .replace(/(.{2})ies$/, '$1y')
    .replace(/(sh|ch|ss|x|zz|o)es$/, '$1')
    .replace(/([^s])s$/, '$1');

export const capitalize = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/** Adds "a" or "an", as in "an 80-year-old alchemist". */
export const withArticle = (noun: string): string =>
  `${/^([aeiou]|8)/i.test(noun) ? 'an' : 'a'} ${noun}`;
