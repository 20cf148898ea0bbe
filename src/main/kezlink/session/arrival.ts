import type {
  Arrival as ArrivalMessage,
  ArrivedReport,
  EntranceTrigger,
} from '#shared/entrance/arrival';
import type { LookStatus, SettledLook } from './lookStatus';

const LINK_TIMEOUT_MS = 4 * 60_000;
const REVEAL_WAIT_MS = 12_000;
const LOOK_POLL_MS = 2000;

interface Deps {
  /** `null` while it isn't known, or while the companion couldn't be seen. */
  look: () => LookStatus | null;
  send: (arrival: ArrivalMessage) => void;
  /** Reports to analytics how the companion arrived. */
  report: (props: Record<string, string | number | boolean>) => void;
}

/**
 * Decides when the companion appears in her room: her look must be ready and the desktop visible.
 */
export class Arrival {
  private last: ArrivalMessage | null = null;
  private isRevealed = false;
  private isSkipped = false;
  private isLate = false;
  private wasCovered = false;
  private waitsSince: number | null = null;
  private waitMs = 0;
  private settled: SettledLook | 'skipped' | 'arrived' | null = null;
  private result: boolean | null = null;
  private readonly waiters: ((hasArrived: boolean) => void)[] = [];
  private readonly timers = new Set<NodeJS.Timeout>();
  private poll: NodeJS.Timeout | undefined;

  constructor(
    private readonly trigger: EntranceTrigger,
    private readonly deps: Deps,
  ) {
    if (trigger === 'move_in' || trigger === 'switch') {
      this.schedule(REVEAL_WAIT_MS, () => this.reveal());
    }
  }

  /** Whether the companion is visible, or just arriving. */
  get isPresent(): boolean {
    return this.last?.mode === 'enter' || this.last?.mode === 'show';
  }

  /** Checks again how she should appear, and sends the page what has changed. */
  update(): void {
    if (this.result !== null || this.isPresent) return;
    const look = this.deps.look();
    if (!look) return;
    const mustWait = look.isPending && !this.isSkipped;
    if (mustWait) this.wait();
    else this.settle(look);

    const mode = mustWait ? 'wait' : this.modeOnceReady();
    clearTimeout(this.poll);
    if (mustWait) this.poll = setTimeout(() => this.update(), LOOK_POLL_MS).unref();
    const isQuiet = mustWait && this.isLate;
    if (this.last?.mode === mode && this.last.quiet === (isQuiet || undefined)) return;
    this.last = { mode, trigger: this.trigger, ...(isQuiet && { quiet: true }) };
    this.deps.send(this.last);
  }

  private modeOnceReady(): 'enter' | 'show' | 'hold' {
    if (this.trigger === 'restore') return this.waitsSince === null ? 'show' : 'enter';
    if (this.isRevealed) return 'enter';
    return this.trigger === 'first_link' ? 'show' : 'hold';
  }

  private wait(): void {
    this.settled = null;
    if (this.waitsSince !== null) return;
    this.waitsSince = performance.now();
    this.schedule(LINK_TIMEOUT_MS, () => {
      if (this.settled) return;
      this.isLate = true;
      this.update();
    });
  }

  private settle({ isPending, settled }: LookStatus): void {
    if (this.settled) return;
    if (this.waitsSince !== null) this.waitMs = performance.now() - this.waitsSince;
    const wasAwaited = this.waitsSince !== null && settled === 'ready';
    if (isPending) this.settled = 'skipped';
    else this.settled = wasAwaited ? 'arrived' : settled;
  }

  /** Sends the state to a page that has just loaded. */
  resend(): void {
    if (this.last) this.deps.send(this.last);
    this.update();
  }

  /** Called when the desktop becomes visible because the program's windows are out of the way. */
  reveal(): void {
    if (this.isRevealed) return;
    this.isRevealed = true;
    this.update();
  }

  noteCovered(isCovered: boolean): void {
    if (isCovered) this.wasCovered = true;
    else if (this.wasCovered) this.reveal();
  }

  /** A click while the companion is awaited lets her appear as she is. */
  skip(): boolean {
    if (this.result !== null || this.last?.mode !== 'wait') return false;
    this.isSkipped = this.isRevealed = true;
    this.update();
    return true;
  }

  /**
   * Called when the page reports that she has arrived. A page that got no message for long lets her
   * in by itself.
   */
  arrive(report: ArrivedReport): void {
    if (this.result !== null || (this.last && !this.isPresent)) return;
    this.last = { mode: 'show', trigger: this.trigger };
    this.report(report.played ? 'played' : 'still', report);
    this.finish(true);
  }

  end(): void {
    if (this.result !== null) return;
    this.report('ended');
    this.finish(false);
  }

  /** Resolves to `true` when the companion has arrived, or to `false` if her room ends first. */
  async whenArrived(): Promise<boolean> {
    return this.result ?? new Promise((resolve) => this.waiters.push(resolve));
  }

  private finish(hasArrived: boolean): void {
    this.result = hasArrived;
    clearTimeout(this.poll);
    for (const timer of this.timers) clearTimeout(timer);
    for (const answer of this.waiters.splice(0)) answer(hasArrived);
  }

  private schedule(ms: number, act: () => void): void {
    this.timers.add(setTimeout(act, ms).unref());
  }

  private report(action: 'played' | 'still' | 'ended', page?: ArrivedReport): void {
    const isWaiting = this.waitsSince !== null && !this.settled;
    const waited = isWaiting ? performance.now() - (this.waitsSince ?? 0) : this.waitMs;
    this.deps.report({
      trigger: this.trigger,
      action,
      look: this.settled ?? (isWaiting ? 'waiting' : 'ready'),
      waited: this.waitsSince !== null,
      wait_ms: Math.round(waited),
      timed_out: this.isLate,
      skipped: this.isSkipped,
      ...(page?.kind && { avatar_kind: page.kind }),
      ...(page && { reduced_motion: page.reduced }),
    });
  }
}
