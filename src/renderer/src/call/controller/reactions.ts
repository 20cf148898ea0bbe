const LAST_REACTOR_WEIGHT = 0.35;

interface Companion {
  id: string;
  name: string;
}

/** Returns the words in lower case, with a space before and after each. */
const wordsOf = (text: string) =>
  ` ${
    text
      .toLowerCase()
      .match(/[\p{L}\p{N}]+/gu)
      ?.join(' ') ?? ''
  } `;

/** Chinese and Japanese have no spaces between words, so match such a name anywhere. */
const isNamedIn = (line: string, name: string): boolean => {
  const words = wordsOf(name);
  if (words.trim().length <= 1) return false;
  const wanted = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u.test(name)
    ? words.trim()
    : words;
  return wordsOf(line).includes(wanted);
};

/**
 * Returns who reacts to a companion's line: the companion it names, or a random one. The last one
 * to react is less likely.
 */
export function whoReacts(
  line: string,
  others: readonly Companion[],
  lastReactor: string | null,
): Companion | undefined {
  const named = others.find(({ name }) => isNamedIn(line, name));
  if (named) return named;
  const weights = others.map(({ id }) => (id === lastReactor ? LAST_REACTOR_WEIGHT : 1));
  let ticket = Math.random() * weights.reduce((sum, weight) => sum + weight, 0);
  const index = weights.findIndex((weight) => {
    ticket -= weight;
    return ticket < 0;
  });
  return others.at(index);
}
