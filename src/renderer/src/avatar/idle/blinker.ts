import { clamp } from '#shared/numbers';

const BLINK_CLOSE_MS = 65;
const BLINK_HOLD_MS = 45;
const BLINK_OPEN_MS = 105;
const BLINK_MS = BLINK_CLOSE_MS + BLINK_HOLD_MS + BLINK_OPEN_MS;
const SECOND_BLINK_AT_MS = BLINK_MS + 70;
const DOUBLE_CHANCE = 0.15;

const GAP_MIN_MS = 1800;
const GAP_MEAN_EXTRA_MS = 2600;
const GAP_MAX_MS = 9000;

/** The chance of a blink during a large eye movement. */
export const SACCADE_BLINK_CHANCE = 0.3;

/** Returns how far the lids are closed, from 0 to 1, this long after a blink began. */
export function lidCurve(ms: number): number {
  if (ms <= 0 || ms >= BLINK_MS) return 0;
  if (ms < BLINK_CLOSE_MS) return (ms / BLINK_CLOSE_MS) ** 2;
  return (1 - clamp((ms - BLINK_CLOSE_MS - BLINK_HOLD_MS) / BLINK_OPEN_MS, 0, 1)) ** 2;
}

/** Schedules blinks. */
export class Blinker {
  private start: number | undefined;
  private isDouble = false;
  private nextAt: number;

  constructor(
    now: number,
    private readonly rng = Math.random,
  ) {
    this.nextAt = now + 600 + rng() * 2400;
  }

  get blinking(): boolean {
    return this.start !== undefined;
  }

  /**
   * Returns how far the lids are closed. Set `allowed` to `false` for faces whose eyes are shut
   * anyway.
   */
  lid(now: number, allowed = true): number {
    if (!allowed) {
      this.start = undefined;
      if (now >= this.nextAt) this.nextAt = now + this.gap();
      return 0;
    }
    if (this.start === undefined) {
      if (now < this.nextAt) return 0;
      this.start = now;
      this.isDouble = this.rng() < DOUBLE_CHANCE;
    }
    const ms = now - this.start;
    if (ms >= (this.isDouble ? SECOND_BLINK_AT_MS : 0) + BLINK_MS) {
      this.start = undefined;
      this.nextAt = now + this.gap();
      return 0;
    }
    return lidCurve(this.isDouble && ms >= SECOND_BLINK_AT_MS ? ms - SECOND_BLINK_AT_MS : ms);
  }

  blinkSoon(now: number): void {
    if (!this.blinking) this.nextAt = Math.min(this.nextAt, now + 20 + this.rng() * 80);
  }

  private gap(): number {
    const extra = -Math.log(1 - Math.min(this.rng(), 1 - 1e-9)) * GAP_MEAN_EXTRA_MS;
    return Math.min(GAP_MIN_MS + extra, GAP_MAX_MS);
  }
}
