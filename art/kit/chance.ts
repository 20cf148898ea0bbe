/** Random numbers that are always the same for the same seed. */
export interface Chance {
  /** Returns a number from 0 to 1. */
  one(): number;
  from(min: number, max: number): number;
  pick<T>(options: readonly T[]): T;
  /** Picks an option by weight. */
  weigh<T extends string>(options: Readonly<Partial<Record<T, number>>>): T;
}

/**
 * The seed is hashed into one 32-bit state that all methods share, so a draw by one moves on the
 * others.
 */
export function chanceOf(seed: string): Chance {
  let state = 0x811c9dc5;
  for (let i = 0; i < seed.length; i++) {
    state = Math.imul(state ^ seed.charCodeAt(i), 0x01000193);
  }
  const one = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    // `>>> 0` makes the value unsigned, so the result stays below 1 and `pick` never reaches past
    // its last option.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  return {
    one,
    from: (min, max) => min + one() * (max - min),
    pick: (options) => options[Math.floor(one() * options.length)] as (typeof options)[number],
    weigh(options) {
      const entries = Object.entries(options) as [keyof typeof options, number][];
      // With weights 1 and 3, a draw of 0.5 gives 2. Taking off 1 leaves 1, taking off 3 goes
      // below 0, so the second wins.
      let left = one() * entries.reduce((sum, [, weight]) => sum + weight, 0);
      const found = entries.find(([, weight]) => {
        left -= weight;
        return left < 0;
      });
      // If all weights are 0, nothing falls below 0 and the first option is returned.
      return (found ?? entries[0])?.[0] as never;
    },
  };
}
