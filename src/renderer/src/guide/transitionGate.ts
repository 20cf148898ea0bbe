/** Why a movement counts as finished. */
export type AdvanceKind = 'transition' | 'watchdog' | 'skip' | 'reduced_motion';
/** Why a movement is skipped. */
export type Instant = Extract<AdvanceKind, 'skip' | 'reduced_motion'>;

const HIDDEN_CEILING_MS = 20_000;

const watchdogDelayMs = (expectedMs: number) => Math.max(expectedMs + 1500, 3000);

/**
 * Calls back once the window is visible, or after 20 seconds at most. Returns a function that
 * cancels it.
 */
export function whenVisible(callback: () => void): () => void {
  if (document.visibilityState !== 'hidden') {
    callback();
    return () => {};
  }
  const stop = () => {
    clearTimeout(ceiling);
    document.removeEventListener('visibilitychange', checkVisibility);
  };
  const finish = () => {
    stop();
    callback();
  };
  const checkVisibility = () => {
    if (document.visibilityState !== 'hidden') finish();
  };
  const ceiling = setTimeout(finish, HIDDEN_CEILING_MS);
  document.addEventListener('visibilitychange', checkVisibility);
  return stop;
}

interface Motion {
  expectedMs: number;
  /** If set, the movement ends at once. */
  instant?: Instant;
  onAdvance: (by: AdvanceKind) => void;
}

/** Reports the end of a movement exactly once, even if the browser sends no event. */
export class TransitionGate {
  private onAdvance: Motion['onAdvance'] | undefined;
  private stopWaiting = () => {};
  private watchdog: ReturnType<typeof setTimeout> | undefined;

  constructor({ expectedMs, instant, onAdvance }: Motion) {
    this.onAdvance = onAdvance;
    if (instant) {
      this.finish(instant);
      return;
    }
    this.stopWaiting = whenVisible(() => {
      this.watchdog = setTimeout(() => this.finish('watchdog'), watchdogDelayMs(expectedMs));
    });
  }

  finish(by: AdvanceKind): void {
    const onAdvance = this.onAdvance;
    this.cancel();
    onAdvance?.(by);
  }

  cancel(): void {
    this.onAdvance = undefined;
    this.stopWaiting();
    clearTimeout(this.watchdog);
  }
}

/** Returns the most notable reason of several movements. */
export const summarizeAdvance = (kinds: readonly AdvanceKind[]): AdvanceKind =>
  (['skip', 'reduced_motion', 'watchdog'] as const).find((kind) => kinds.includes(kind)) ??
  'transition';
