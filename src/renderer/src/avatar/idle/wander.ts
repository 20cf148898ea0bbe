/**
 * A random movement between -1 and 1 that never repeats. It adds slow waves of different lengths.
 */
export class Wander {
  private readonly waves: { rate: number; phase: number; weight: number }[];
  private readonly total: number;

  constructor(periodsMs: readonly number[], weights: readonly number[] = [], rng = Math.random) {
    this.waves = periodsMs.map((period, i) => ({
      rate: (2 * Math.PI) / period,
      phase: rng() * 2 * Math.PI,
      weight: weights[i] ?? 1,
    }));
    this.total = this.waves.reduce((sum, { weight }) => sum + Math.abs(weight), 0);
  }

  at(now: number): number {
    if (this.total === 0) return 0;
    let sum = 0;
    for (const { rate, phase, weight } of this.waves) sum += weight * Math.sin(now * rate + phase);
    return sum / this.total;
  }
}
