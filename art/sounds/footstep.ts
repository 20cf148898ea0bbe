import { type Chance, chanceOf } from '../kit/chance';

export const RATE = 44_100;
const LENGTH = Math.round(0.24 * RATE);
const BLADES = 95;

/** Synthesises a boot in grass: a soft heel and rustling blades. */
export function footstep(seed: string): Float32Array {
  const chance = chanceOf(seed);
  const sound = heel(chance);
  for (let i = 0; i < BLADES; i++) addBlade(sound, chance);
  const soft = lowPass(lowPass(sound, 4200), 4200);
  const peak = soft.reduce((loudest, value) => Math.max(loudest, Math.abs(value)), 0);
  return soft.map((value) => (value / peak) * 0.7);
}

function heel(chance: Chance): Float32Array {
  const thud = new Float32Array(LENGTH).map((_, i) => {
    const time = i / RATE;
    const rise = Math.min(time / 0.006, 1);
    return rise * Math.exp(-time / 0.011) * chance.from(-1, 1);
  });
  return lowPass(lowPass(thud, 190), 190).map((value) => value * 5);
}

function addBlade(sound: Float32Array, chance: Chance): void {
  const late = chance.one() ** 2.1;
  const start = Math.round((0.004 + 0.146 * late) * RATE);
  const long = Math.round(chance.from(0.002, 0.009) * RATE);
  const turn = (2 * Math.PI * 1500 * (6700 / 1500) ** chance.one()) / RATE;
  const loud = chance.from(0.1, 0.4) * (1 - late) ** 1.3;
  for (let i = 0; i < long && start + i < LENGTH; i++) {
    const swell = Math.sin((Math.PI * i) / long) ** 2;
    const rough = 0.6 + 0.4 * chance.from(-1, 1);
    sound[start + i] = (sound[start + i] ?? 0) + loud * swell * rough * Math.sin(turn * i);
  }
}

function lowPass(sound: Float32Array, hertz: number): Float32Array {
  const follow = 1 - Math.exp((-2 * Math.PI * hertz) / RATE);
  let last = 0;
  return sound.map((value) => {
    last += follow * (value - last);
    return last;
  });
}
