const MIN_LATIN_LETTERS = 4;
const UPPER_RATIO = 0.9;
const FIRST_OF_SENTENCE = /(^|[.!?…。！？])([^\p{L}\p{N}.!?…。！？]*)([a-z])/gu;

/**
 * Rewrites a text in capitals with normal sentence case, because some models return only capitals.
 */
export function sentenceCaseSttText(raw: string): string {
  const letters = raw.match(/[a-z]/gi)?.length ?? 0;
  const capitals = raw.match(/[A-Z]/g)?.length ?? 0;
  if (letters < MIN_LATIN_LETTERS || capitals / letters < UPPER_RATIO) return raw;
  return raw
    .toLowerCase()
    .replace(FIRST_OF_SENTENCE, (_, end, between, first) => end + between + first.toUpperCase())
    .replace(/\bi\b/g, 'I');
}
