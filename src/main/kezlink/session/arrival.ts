import type {
  Arrival as ArrivalMessage,
  ArrivedReport,
  EntranceTrigger,
} from '#shared/entrance/arrival';
import type { LookStatus, SettledLook } from './lookStatus';

const LINK_TIMEOUT_MS = 4 * 60_000;
const REVEAL_WAIT_MS = 12_000;
const LOOK_POLL_MS = 2000;

interface Around {
  /** Null as long as it isn't known, or nobody would see her. */
  look: () => LookStatus | null;
  send: (arrival: ArrivalMessage) => void;
  /** Tells analytics how she came in. */
  report: (props: Record<string, string | number | boolean>) => void;
}

/** Decides how she comes into her room: when her look is there, and when somebody can see it. */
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
    private readonly around: Around,
  ) {
    if (trigger === 'move_in' || trigger === 'switch') {
      this.after(REVEAL_WAIT_MS, () => this.reveal());
    }
  }

  /** She can be seen, or is on her way in. */
  get isPresent(): boolean {
    return this.last?.mode === 'enter' || this.last?.mode === 'show';
  }

  /** Looks again at all that decides, and tells the page what is new. */
  update(): void {
    if (this.result !== null || this.isPresent) return;
    const look = this.around.look();
    if (!look) return;
    const waits = look.isPending && !this.isSkipped;
    if (waits) this.wait();
    else this.settle(look);

    const mode = waits ? 'wait' : this.modeOnceReady();
    clearTimeout(this.poll);
    if (waits) this.poll = setTimeout(() => this.update(), LOOK_POLL_MS).unref();
    const isQuiet = waits && this.isLate;
    if (this.last?.mode === mode && this.last.quiet === (isQuiet || undefined)) return;
    this.last = { mode, trigger: this.trigger, ...(isQuiet && { quiet: true }) };
    this.around.send(this.last);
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
    this.after(LINK_TIMEOUT_MS, () => {
      if (this.settled) return;
      this.isLate = true;
      this.update();
    });
  }

  private settle({ isPending, settled }: LookStatus): void {
    if (this.settled) return;
    if (this.waitsSince !== null) this.waitMs = performance.now() - this.waitsSince;
    const came = this.waitsSince !== null && settled === 'ready';
    if (isPending) this.settled = 'skipped';
    else this.settled = came ? 'arrived' : settled;
  }

  /** For a page that has just come up. */
  resend(): void {
    if (this.last) this.around.send(this.last);
    this.update();
  }

  /** The program's windows have stepped aside, and the desktop shows. */
  reveal(): void {
    if (this.isRevealed) return;
    this.isRevealed = true;
    this.update();
  }

  noteCovered(isCovered: boolean): void {
    if (isCovered) this.wasCovered = true;
    else if (this.wasCovered) this.reveal();
  }

  /** A click while she is waited for lets her in as she is. */
  skip(): boolean {
    if (this.result !== null || this.last?.mode !== 'wait') return false;
    this.isSkipped = this.isRevealed = true;
    this.update();
    return true;
  }

  /** The page says that she is in. One that heard nothing for long has let her in by itself. */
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

  /** True once she is in, false if her room goes first. */
  async whenArrived(): Promise<boolean> {
    return this.result ?? new Promise((resolve) => this.waiters.push(resolve));
  }

  private finish(hasArrived: boolean): void {
    this.result = hasArrived;
    clearTimeout(this.poll);
    for (const timer of this.timers) clearTimeout(timer);
    for (const answer of this.waiters.splice(0)) answer(hasArrived);
  }

  private after(ms: number, act: () => void): void {
    this.timers.add(setTimeout(act, ms).unref());
  }

  private report(action: 'played' | 'still' | 'ended', page?: ArrivedReport): void {
    const isWaiting = this.waitsSince !== null && !this.settled;
    const waited = isWaiting ? performance.now() - (this.waitsSince ?? 0) : this.waitMs;
    this.around.report({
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
