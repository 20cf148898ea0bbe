import { MAX_QUIET_MS, MIN_SPEAK_GAP_MS } from '#shared/backseat/pace';
import type { BackseatTick, TickResult } from '#shared/backseat/session';
import type { Lifetime } from '../../link/lifetime';

const START_MS = 1800;
const START_RETRY_MS = 1500;
const IDLE_MIN_MS = 12_000;
const IDLE_MEAN_EXTRA_MS = 16_000;
const IDLE_MAX_MS = 60_000;
/** Wait this long after a switch of windows: the user may only be passing through. */
const SWITCH_DWELL_MS = 6000;
/** A loud moment may wait this long, because the picture still shows it. */
const LOUD_WAIT_MS = 4000;

/** Why the companion looks at the screen without being asked. */
export type LookReason = Pick<BackseatTick, 'joltReason' | 'sinceSwitchS'> & {
  kind: Exclude<BackseatTick['kind'], 'user'>;
};

/** Decides when the companion looks at the screen without being asked. */
export class Looks {
  private isPaused = false;
  private spokeAt = 0;
  private quietExtraMs = 0;
  private isIdling = false;
  private cancelIdle = () => {};
  private cancelSwitch = () => {};

  /** `take` performs a look, and resolves to its result; `null` if there was no picture. */
  constructor(
    private readonly life: Lifetime,
    private readonly take: (
      reason: LookReason,
      isWanted: () => boolean,
    ) => Promise<TickResult | null>,
  ) {
    this.scheduleIdle();
  }

  /** Looks soon after the start, and again if the companion says nothing. */
  open(): void {
    this.life.after(START_MS, async () => {
      const outcome = await this.look({ kind: 'start' });
      if (this.isPaused || (outcome && outcome !== 'failed' && outcome !== 'silent')) return;
      console.info(`[backseat] opening look ${outcome ?? 'failed'}: taking it again`);
      this.life.after(START_RETRY_MS, () => void this.look({ kind: 'start' }));
    });
  }

  setPaused(isPaused: boolean): void {
    this.isPaused = isPaused;
    if (isPaused) this.cancelSwitch();
  }

  noteSpoke(quietExtraMs: number): void {
    this.spokeAt = Date.now();
    this.quietExtraMs = quietExtraMs;
    this.scheduleIdle();
  }

  /** Whether the companion may speak soon enough to comment on what happens now. */
  get canCommentSoon(): boolean {
    return this.quietLeftMs <= LOUD_WAIT_MS;
  }

  /** Notes a loud moment. The companion looks as soon as she may speak. */
  noteLoud(): void {
    this.life.after(Math.max(0, this.quietLeftMs), () => {
      void this.look({ kind: 'jolt', joltReason: 'gain' });
    });
  }

  /** Notes that the screen shows something else. The companion looks once it stays. */
  noteSwitch(): void {
    if (this.isPaused) return;
    const switchedAt = Date.now();
    this.cancelSwitch();
    this.cancelSwitch = this.life.after(SWITCH_DWELL_MS, () => this.lookAtSwitch(switchedAt));
  }

  /** How much longer the companion must stay quiet. */
  private get quietLeftMs(): number {
    const quietMs = Math.min(MIN_SPEAK_GAP_MS + this.quietExtraMs, MAX_QUIET_MS);
    return this.spokeAt + quietMs - Date.now();
  }

  private lookAtSwitch(switchedAt: number): void {
    const quietLeftMs = this.quietLeftMs;
    if (quietLeftMs > 0) {
      this.cancelSwitch = this.life.after(quietLeftMs, () => this.lookAtSwitch(switchedAt));
      return;
    }
    const sinceSwitchS = Math.round((Date.now() - switchedAt) / 100) / 10;
    void this.look({ kind: 'jolt', joltReason: 'switch', sinceSwitchS });
  }

  private scheduleIdle(): void {
    const extra = -Math.log(1 - Math.random()) * IDLE_MEAN_EXTRA_MS;
    const ms = Math.min(IDLE_MIN_MS + extra, IDLE_MAX_MS) + this.quietExtraMs;
    this.cancelIdle();
    this.cancelIdle = this.life.after(ms, async () => {
      this.scheduleIdle();
      if (this.isIdling) return;
      this.isIdling = true;
      await this.look({ kind: 'idle' });
      this.isIdling = false;
    });
  }

  private async look(reason: LookReason): Promise<TickResult | null> {
    const isWanted = () => !this.isPaused && !this.life.isOver;
    return isWanted() ? this.take(reason, isWanted) : null;
  }
}
