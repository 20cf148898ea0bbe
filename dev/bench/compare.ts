import { setTimeout as sleep } from 'node:timers/promises';
import type { Usage } from '../driver/processes';
import { type SecondUsage, usageInSecond } from './usage';

const SETTLING_MS = 5000;

/** One side of a comparison, ready to be measured repeatedly. */
export interface Contender {
  /** Measures once, and returns the result. */
  measure(): Promise<number>;
  end(): Promise<void>;
}

interface Comparison {
  name: string;
  /** The target: the highest ratio, or the most milliseconds. */
  aim: number;
  rounds: number;
  unit?: 'ms' | 'MB';
  ours: Contender;
  base: Contender;
}

/**
 * Prints the ratio of our result to the baseline's. Measures both in turns, so that the ratio holds
 * on a slow or busy machine.
 */
export async function compare(comparison: Comparison): Promise<void> {
  const { name, aim, rounds, unit = 'ms', ours, base } = comparison;
  const results = { ours: [] as number[], base: [] as number[] };
  for (let round = 0; round < rounds; round++) {
    results.ours.push(await ours.measure());
    results.base.push(await base.measure());
  }
  await Promise.all([ours.end(), base.end()]);

  const [our, their] = [median(results.ours), median(results.base)];
  console.log(`${name}: ${(our / their).toFixed(2)} (aim: under ${aim})`);
  console.log(`  medians of ${rounds}: ${our.toFixed(0)} ${unit} and ${their.toFixed(0)} ${unit}`);
}

/** Prints how long something takes that must fit into a frame or another fixed time. */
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

/** A running program that nobody is using. */
export interface Resting {
  usage(): Usage;
  end(): Promise<void>;
}

/**
 * Prints what an idle program uses in a second, less what an empty window uses at the same time.
 */
export async function restOf({
  name,
  aims,
  rounds,
  seconds,
  ours,
  base,
}: {
  name: string;
  aims: SecondUsage;
  rounds: number;
  /** The length of a round. */
  seconds: number;
  ours: Resting;
  base: Resting;
}): Promise<void> {
  const results: SecondUsage[] = [];
  // Wait until everything that opening started has finished.
  await sleep(SETTLING_MS);
  while (results.length < rounds) {
    const [our, their] = await Promise.all([
      usageInSecond(ours, seconds),
      usageInSecond(base, seconds),
    ]);
    results.push({ wakeUps: our.wakeUps - their.wakeUps, ms: our.ms - their.ms });
  }
  await Promise.all([ours.end(), base.end()]);

  const parts = { wakeUps: 'wake-ups', ms: 'ms of processor time' };
  for (const key of ['wakeUps', 'ms'] as const) {
    const value = median(results.map((result) => result[key])).toFixed(0);
    console.log(`${name}: ${value} ${parts[key]} a second (aim: under ${aims[key]})`);
  }
}

const median = (values: number[]): number =>
  values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
