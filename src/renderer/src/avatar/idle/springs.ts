import { clamp } from '#shared/numbers';

export interface Spring {
  x: number;
  v: number;
}

/** Moves a critically damped spring towards its target. `omega` tells how fast it gets there. */
export function springStep(spring: Spring, target: number, omega: number, dtMs: number): void {
  const dt = Math.max(0, dtMs) / 1000;
  const away = spring.x - target;
  const speed = spring.v + omega * away;
  const left = Math.exp(-omega * dt);
  spring.x = target + (away + speed * dt) * left;
  spring.v = (speed - omega * (away + speed * dt)) * left;
}

/** Eases from 0 to 1 as a hand or a head moves. */
export function minJerk(u: number): number {
  const t = clamp(u, 0, 1);
  return t ** 3 * (10 - 15 * t + 6 * t ** 2);
}
