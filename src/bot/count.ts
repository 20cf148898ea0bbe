// Understands how many things people and models mean.

const NUMBERS: Readonly<Record<string, number>> = {
  one: 1,
  two: 2,
  couple: 2,
  three: 3,
  four: 4,
  five: 5,
  six: 6,
  seven: 7,
  eight: 8,
  nine: 9,
  ten: 10,
  dozen: 12,
  twenty: 20,
  stack: 64,
};

/** An item with its number, such as "10 wood". */
const COUNTED = /^(\d+)x? +(.+)/;

type Input = Record<string, unknown>;

/**
 * Returns the requested number, whatever the model calls the field. Small models write "10 wood" as
 * the item. `undefined` without a number, and for words such as "all".
 */
export function countIn(input: Input): number | undefined {
  const { count, amount, quantity, number, how_many, item } = input;
  const requested =
    count ?? amount ?? quantity ?? number ?? how_many ?? COUNTED.exec(`${item}`)?.[1];
  const text = String(requested ?? '').toLowerCase();
  // Some models write -1 for "all".
  if (text.startsWith('-')) return undefined;
  const digits = Number(text.match(/\d+/)?.[0]);
  if (digits > 0) return digits;
  const words = text.split(/[^a-z]+/);
  return words.map((word) => NUMBERS[word]).find(Boolean);
}

/** Returns the input with its number as `count`, and without it in the item's name. */
export function withCount(input: Input): Input & { count: number | undefined } {
  const item = COUNTED.exec(`${input.item}`)?.[2] ?? input.item;
  return { ...input, item, count: countIn(input) };
}
