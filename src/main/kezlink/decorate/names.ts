/** A name as somebody may say it: without articles, "your" and signs. */
export const spoken = (text: string): string =>
  text
    .toLowerCase()
    .replace(/['’]/g, '')
    .replace(/[^a-z0-9 ]+/g, ' ')
    .replace(/\b(the|a|an|some|my|your|her|his)\b/g, ' ')
    .replace(/ +/g, ' ')
    .trim();

const singular = (text: string) => text.replace(/s\b/g, '');

/** One or many, it is the same thing. */
const isSame = (asked: string, name: string) =>
  asked === name || singular(asked) === singular(name);

const holds = (text: string, words: string) => ` ${text} `.includes(` ${words} `);

/**
 * What is called so, else the first whose name has the asked words in it, or the other way round:
 * a "bed" is the bed before it is the cat bed.
 */
export function findNamed<T>(
  named: readonly (readonly [name: string, thing: T])[],
  asked: string,
): T | undefined {
  const wanted = spoken(asked);
  if (!wanted) return undefined;
  const all = named.map(([name, thing]) => ({ name: spoken(name), thing }));
  const found =
    all.find(({ name }) => isSame(wanted, name)) ??
    all.find(({ name }) => name && (holds(name, wanted) || holds(wanted, name)));
  return found?.thing;
}
