/** One side of a comparison, ready to be measured again and again. */
export interface Contender {
  /** Does it once, and gives what that took. */
  measure(): Promise<number>;
  end(): Promise<void>;
}

interface Comparison {
  name: string;
  /** The ratio to stay under, or the milliseconds. */
  aim: number;
  rounds: number;
  unit?: 'ms' | 'MB';
  ours: Contender;
  base: Contender;
}

/**
 * Prints how many times as much we take as the base does. Both are measured in turns, so that the
 * ratio holds on a slow or busy machine.
 */
export async function compare(comparison: Comparison): Promise<void> {
  const { name, aim, rounds, unit = 'ms', ours, base } = comparison;
  const results = { ours: [] as number[], base: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    results.ours.push(await ours.measure());
    results.base.push(await base.measure());
  }
  await Promise.all([ours.end(), base.end()]);

  const [we, they] = [median(results.ours), median(results.base)];
  console.log(`${name}: ${(we / they).toFixed(2)} (aim: under ${aim})`);
  console.log(`  medians of ${rounds}: ${we.toFixed(0)} ${unit} and ${they.toFixed(0)} ${unit}`);
}

/** Prints what something takes that has to be done within one frame or another fixed time. */
export async function timeOf({
  name,
  aim,
  rounds,
  unit = ' ms',
  ours,
}: Pick<Comparison, 'name' | 'aim' | 'rounds' | 'ours'> & { unit?: string }): Promise<void> {
  const results: number[] = [];
  while (results.length < rounds) results.push(await ours.measure());
  await ours.end();
  console.log(`${name}: ${median(results).toFixed(1)}${unit} (aim: under ${aim}${unit})`);
}

const median = (values: number[]): number =>
  values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
