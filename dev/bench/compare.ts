/** One way of doing a thing, ready to be timed again and again. */
export interface Contender {
  /** Does it once, and gives the milliseconds that it took. */
  time(): Promise<number>;
  end(): Promise<void>;
}

interface Comparison {
  name: string;
  /** The ratio to stay under. */
  aim: number;
  rounds: number;
  ours: Contender;
  base: Contender;
}

/**
 * Prints how many times as long we take as the base does. Both are timed in turns, so that the
 * ratio holds on a slow or busy machine.
 */
export async function compare({ name, aim, rounds, ours, base }: Comparison): Promise<void> {
  const times = { ours: [] as number[], base: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    times.ours.push(await ours.time());
    times.base.push(await base.time());
  }
  await Promise.all([ours.end(), base.end()]);

  const [we, they] = [median(times.ours), median(times.base)];
  console.log(`${name}: ${(we / they).toFixed(2)} (aim: under ${aim})`);
  console.log(`  medians of ${rounds}: ${we.toFixed(0)} ms and ${they.toFixed(0)} ms`);
}

const median = (values: number[]): number =>
  values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
