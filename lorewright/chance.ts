export type Rng = () => number;

/** The generator "Mulberry32": the same seed gives the same numbers between 0 and 1. */
export function mulberry32(seed: number): Rng {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

export function pick<T>(from: readonly T[], rng: Rng): T {
  const found = from[Math.floor(rng() * from.length)];
  if (found === undefined) throw new Error('nothing to pick from');
  return found;
}

/** Picks an item at random. Heavier ones are picked more often. */
export function pickWeighted<T>(from: readonly T[], weightOf: (it: T) => number, rng: Rng): T {
  const sums: number[] = [];
  let sum = 0;
  for (const it of from) {
    sum += weightOf(it);
    sums.push(sum);
  }
  const at = rng() * sum;
  return from[sums.findIndex((upTo) => at < upTo)] ?? pick(from, rng);
}

/** Deals cards at random. No card comes twice until all that fit have been dealt. */
export class Deck<T> {
  private readonly dealt = new Set<T>();

  constructor(private readonly cards: readonly T[]) {}

  /** Deals a card that fits, and a wanted one if there is any. */
  draw(rng: Rng, fits: (card: T) => boolean = anyCard, isWanted: typeof fits = anyCard): T {
    const all = this.cards.filter(fits);
    const fitting = all.some(isWanted) ? all.filter(isWanted) : all;
    if (fitting.every((card) => this.dealt.has(card))) {
      for (const card of fitting) this.dealt.delete(card);
    }
    const card = pick(
      fitting.filter((card) => !this.dealt.has(card)),
      rng,
    );
    this.dealt.add(card);
    return card;
  }
}

const anyCard = () => true;
