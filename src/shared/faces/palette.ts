import { isRecord } from '../json';
import { FACE_ALL_EXPRESSIONS, FACE_OFFERED_NAMES } from './vocabulary';

/** The expressions of a pack, and its other words for them. */
export interface FacePalette {
  expressions: readonly string[];
  aliases: Readonly<Record<string, string>>;
}

/** Expressions by their names and aliases. Names come first, and so do earlier expressions. */
const NAME_OF_WORD = new Map(
  [
    ...FACE_ALL_EXPRESSIONS.map(({ name }) => [name, name] as const),
    ...FACE_ALL_EXPRESSIONS.flatMap(({ name, aliases }) =>
      aliases.map((alias) => [alias, name] as const),
    ),
  ].reverse(),
);
const FALLBACKS = new Map(FACE_ALL_EXPRESSIONS.map(({ name, fallback }) => [name, fallback]));

const normWord = (word: unknown) =>
  typeof word === 'string' ? word.trim().toLowerCase().replace(/\s+/g, ' ') : '';

export function normalizePalette(
  expressions: unknown,
  aliases?: unknown,
  drawable?: readonly string[],
): FacePalette | undefined {
  if (!Array.isArray(expressions)) return undefined;
  const names = new Set(
    expressions
      .map(normWord)
      .filter((word) => /^[a-z]+$/.test(word) && (drawable?.includes(word) ?? true)),
  );
  if (names.size === 0) return undefined;
  const pairs = Object.entries(isRecord(aliases) ? aliases : {})
    .map(([word, name]) => [normWord(word), normWord(name)] as const)
    .filter(([word, name]) => word && names.has(name) && !names.has(word));
  return { expressions: [...names], aliases: Object.fromEntries(pairs) };
}

/** Returns a pack's expressions in the order in which models are offered them. */
export function packPalette(manifest: {
  expressions: object;
  palette?: unknown;
  aliases?: unknown;
}): FacePalette | undefined {
  const drawable = Object.keys(manifest.expressions);
  const offered = Array.isArray(manifest.palette)
    ? manifest.palette
    : drawable.toSorted((a, b) => rank(a) - rank(b));
  return normalizePalette(offered, manifest.aliases, drawable);
}

function rank(name: string) {
  const at = FACE_OFFERED_NAMES.indexOf(name);
  return at < 0 ? FACE_OFFERED_NAMES.length : at;
}

/**
 * Returns the expression for a word. Without a palette, it is one of the twelve that every face
 * has.
 */
export function resolveExpression(word: unknown, palette?: FacePalette): string | undefined {
  const asked = normWord(word);
  const known = NAME_OF_WORD.get(asked);
  if (!palette) return known && (FALLBACKS.get(known) ?? known);
  const pick = (name: string) => {
    if (palette.expressions.includes(name)) return name;
    return Object.hasOwn(palette.aliases, name) ? palette.aliases[name] : undefined;
  };
  let picked = pick(asked);
  for (let name = known; name && !picked; name = FALLBACKS.get(name)) picked = pick(name);
  return picked;
}
