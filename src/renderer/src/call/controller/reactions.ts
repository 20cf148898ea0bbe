const LAST_REACTOR_WEIGHT = 0.35;

interface Companion {
  id: string;
  name: string;
}

/** As words between single blanks. */
const wordsOf = (text: string) =>
  ` ${
    text
      .toLowerCase()
      .match(/[\p{L}\p{N}]+/gu)
      ?.join(' ') ?? ''
  } `;

/** A name in a script without blanks between words may stand anywhere. */
const isNamedIn = (line: string, name: string): boolean => {
  const words = wordsOf(name);
  if (words.trim().length <= 1) return false;
  const written = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u.test(name)
    ? words.trim()
    : words;
  return wordsOf(line).includes(written);
};

/**
 * Who of `others` speaks after a companion's line: whoever it names, or else anybody, though seldom
 * the same one as last time.
 */
export function whoReacts(
  line: string,
  others: readonly Companion[],
  lastReactor: string | null,
): Companion | undefined {
  const named = others.find(({ name }) => isNamedIn(line, name));
  if (named) return named;
  const weights = others.map(({ id }) => (id === lastReactor ? LAST_REACTOR_WEIGHT : 1));
  let draw = Math.random() * weights.reduce((sum, weight) => sum + weight, 0);
  const drawn = weights.findIndex((weight) => {
    draw -= weight;
    return draw < 0;
  });
  return others.at(drawn);
}
