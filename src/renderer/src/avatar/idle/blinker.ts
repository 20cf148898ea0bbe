import { clamp } from '#shared/numbers';

const BLINK_CLOSE_MS = 65;
const BLINK_HOLD_MS = 45;
const BLINK_OPEN_MS = 105;
const BLINK_MS = BLINK_CLOSE_MS + BLINK_HOLD_MS + BLINK_OPEN_MS;
const SECOND_AT_MS = BLINK_MS + 70;
const DOUBLE_CHANCE = 0.15;

const GAP_MIN_MS = 1800;
const GAP_MEAN_EXTRA_MS = 2600;
const GAP_MAX_MS = 9000;

/** How often the eyes blink as they jump far. */
export const SACCADE_BLINK_CHANCE = 0.3;

/** How far the lids are closed, from 0 to 1, at a time after a blink began. */
export function lidCurve(ms: number): number {
  if (ms <= 0 || ms >= BLINK_MS) return 0;
  if (ms < BLINK_CLOSE_MS) return (ms / BLINK_CLOSE_MS) ** 2;
  return (1 - clamp((ms - BLINK_CLOSE_MS - BLINK_HOLD_MS) / BLINK_OPEN_MS, 0, 1)) ** 2;
}

/** When the lids close, and how far. */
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

  /** `allowed` is false for a face whose eyes are shut anyway. */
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
    if (ms >= (this.isDouble ? SECOND_AT_MS : 0) + BLINK_MS) {
      this.start = undefined;
      this.nextAt = now + this.gap();
      return 0;
    }
    return lidCurve(this.isDouble && ms >= SECOND_AT_MS ? ms - SECOND_AT_MS : ms);
  }

  /** Asks for a blink soon. */
  nudge(now: number): void {
    if (!this.blinking) this.nextAt = Math.min(this.nextAt, now + 20 + this.rng() * 80);
  }

  private gap(): number {
    const extra = -Math.log(1 - Math.min(this.rng(), 1 - 1e-9)) * GAP_MEAN_EXTRA_MS;
    return Math.min(GAP_MIN_MS + extra, GAP_MAX_MS);
  }
}
