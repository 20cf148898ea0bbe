/** Simplifies a name for comparisons: removes articles, possessives and punctuation. */
export const simplifyName = (text: string): string =>
  text
    .toLowerCase()
    .replace(/['’]/g, '')
    .replace(/[^a-z0-9 ]+/g, ' ')
    .replace(/\b(the|a|an|some|my|your|her|his)\b/g, ' ')
    .replace(/ +/g, ' ')
    .trim();

const singular = (text: string) => text.replace(/s\b/g, '');

/** Whether two names are equal, apart from singular and plural. */
const isSame = (asked: string, name: string) =>
  asked === name || singular(asked) === singular(name);

const containsWords = (text: string, words: string) => ` ${text} `.includes(` ${words} `);

/**
 * Returns what has exactly this name. Otherwise it returns the first name that contains the words,
 * or is part of them. So "bed" finds the bed rather than the cat bed.
 */
export function findNamed<T>(
  named: readonly (readonly [name: string, thing: T])[],
  asked: string,
): T | undefined {
  const wanted = simplifyName(asked);
  if (!wanted) return undefined;
  const all = named.map(([name, thing]) => ({ name: simplifyName(name), thing }));
  const found =
    all.find(({ name }) => isSame(wanted, name)) ??
    all.find(({ name }) => name && (containsWords(name, wanted) || containsWords(wanted, name)));
  return found?.thing;
}
