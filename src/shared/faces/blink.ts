export type EyeState = 'open' | 'half' | 'closed';

export const BLINK_GAP_MIN_MS = 2500;
export const BLINK_GAP_MAX_MS = 6000;
const GAP_RANGE_MS = BLINK_GAP_MAX_MS - BLINK_GAP_MIN_MS;
const FIRST_BLINK_MS = 800;

export const BLINK_STEPS: readonly (readonly [EyeState, number])[] = [
  ['half', 40],
  ['closed', 60],
  ['half', 40],
];
export const BLINK_DOUBLE_CHANCE = 0.15;
export const BLINK_DOUBLE_GAP_MS = 110;
const DOUBLE_BLINK = [...BLINK_STEPS, ['open', BLINK_DOUBLE_GAP_MS] as const, ...BLINK_STEPS];

/** Decides when a drawn face blinks. */
export class BlinkScheduler {
  private steps: { state: EyeState; until: number }[] = [];
  private nextAt: number;

  constructor(
    now: number,
    private readonly rand = Math.random,
  ) {
    this.nextAt = now + FIRST_BLINK_MS + rand() * GAP_RANGE_MS;
  }

  /** When the eyes next change. */
  get changesAt(): number {
    return this.steps[0]?.until ?? this.nextAt;
  }

  schedule(now: number): void {
    this.nextAt = now + BLINK_GAP_MIN_MS + this.rand() * GAP_RANGE_MS;
  }

  stateAt(now: number, canBlink: boolean): EyeState {
    if (!canBlink) {
      this.steps = [];
      if (now >= this.nextAt) this.schedule(now);
      return 'open';
    }
    this.steps = this.steps.filter(({ until }) => until > now);
    if (this.steps.length === 0 && now >= this.nextAt) this.begin(now);
    return this.steps[0]?.state ?? 'open';
  }

  private begin(now: number): void {
    let until = now;
    const steps = this.rand() < BLINK_DOUBLE_CHANCE ? DOUBLE_BLINK : BLINK_STEPS;
    this.steps = steps.map(([state, ms]) => {
      until += ms;
      return { state, until };
    });
    this.schedule(until);
  }
}
