import { MAX_QUIET_MS, MIN_SPEAK_GAP_MS } from '#shared/backseat/pace';
import type { BackseatTick, TickResult } from '#shared/backseat/session';
import type { Lifetime } from '../../link/lifetime';

const START_MS = 1800;
const START_RETRY_MS = 1500;
const IDLE_MIN_MS = 12_000;
const IDLE_MEAN_EXTRA_MS = 16_000;
const IDLE_MAX_MS = 60_000;
/** Whoever only switches through windows isn't talked to about each of them. */
const SWITCH_DWELL_MS = 6000;
/** A loud moment may wait this long: the picture still shows it. */
const LOUD_WAIT_MS = 4000;

/** Why she takes a look by herself. */
export type LookReason = Pick<BackseatTick, 'joltReason' | 'sinceSwitchS'> & {
  kind: Exclude<BackseatTick['kind'], 'user'>;
};

/** Decides when she takes a look by herself. */
export class Looks {
  private isPaused = false;
  private spokeAt = 0;
  private quietExtraMs = 0;
  private isIdling = false;
  private cancelIdle = () => {};
  private cancelSwitch = () => {};

  /** `take` tells what came of a look; null when there was nothing to see. */
  constructor(
    private readonly life: Lifetime,
    private readonly take: (
      reason: LookReason,
      isWanted: () => boolean,
    ) => Promise<TickResult | null>,
  ) {
    this.scheduleIdle();
  }

  /** The first look comes soon, and once more if nothing came of it. */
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

  /** Whether she may speak soon enough of what happens now. */
  get heedsNews(): boolean {
    return this.owedMs <= LOUD_WAIT_MS;
  }

  /** Something loud has happened; she looks as soon as she may speak. */
  noteLoud(): void {
    this.life.after(Math.max(0, this.owedMs), () => {
      void this.look({ kind: 'jolt', joltReason: 'gain' });
    });
  }

  /** The screen shows something else; she looks once that stays. */
  noteSwitch(): void {
    if (this.isPaused) return;
    const since = Date.now();
    this.cancelSwitch();
    this.cancelSwitch = this.life.after(SWITCH_DWELL_MS, () => this.lookAtSwitch(since));
  }

  /** How much longer she leaves the user in peace, whatever happens. */
  private get owedMs(): number {
    const peace = Math.min(MIN_SPEAK_GAP_MS + this.quietExtraMs, MAX_QUIET_MS);
    return this.spokeAt + peace - Date.now();
  }

  private lookAtSwitch(since: number): void {
    const owed = this.owedMs;
    if (owed > 0) {
      this.cancelSwitch = this.life.after(owed, () => this.lookAtSwitch(since));
      return;
    }
    const sinceSwitchS = Math.round((Date.now() - since) / 100) / 10;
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
