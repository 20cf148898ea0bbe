import { clamp } from '#shared/numbers';

export interface Spring {
  x: number;
  v: number;
}

/** Moves a critically damped spring towards its target. A higher `omega` is faster. */
export function springStep(spring: Spring, target: number, omega: number, dtMs: number): void {
  const dt = Math.max(0, dtMs) / 1000;
  const distance = spring.x - target;
  const speed = spring.v + omega * distance;
  const decay = Math.exp(-omega * dt);
  spring.x = target + (distance + speed * dt) * decay;
  spring.v = (speed - omega * (distance + speed * dt)) * decay;
}

/** Eases from 0 to 1 like the movement of a hand or a head. */
export function minJerk(u: number): number {
  const t = clamp(u, 0, 1);
  return t ** 3 * (10 - 15 * t + 6 * t ** 2);
}
