/** What ended a motion, or went on without it. */
export type AdvanceKind = 'transition' | 'watchdog' | 'skip' | 'reduced_motion';
/** Why nothing moves. */
export type Instant = Extract<AdvanceKind, 'skip' | 'reduced_motion'>;

const HIDDEN_CEILING_MS = 20_000;

const watchdogDelayMs = (expectedMs: number) => Math.max(expectedMs + 1500, 3000);

/**
 * Calls back once the window can be seen, or has been hidden for too long to wait. The answer calls
 * it off.
 */
export function whenVisible(callback: () => void): () => void {
  if (document.visibilityState !== 'hidden') {
    callback();
    return () => {};
  }
  const stop = () => {
    clearTimeout(ceiling);
    document.removeEventListener('visibilitychange', look);
  };
  const go = () => {
    stop();
    callback();
  };
  const look = () => {
    if (document.visibilityState !== 'hidden') go();
  };
  const ceiling = setTimeout(go, HIDDEN_CEILING_MS);
  document.addEventListener('visibilitychange', look);
  return stop;
}

interface Motion {
  expectedMs: number;
  /** Nothing moves, so it is over at once. */
  instant?: Instant;
  onAdvance: (by: AdvanceKind) => void;
}

/** Tells once that a motion is over, even if the browser never does. */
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

/** What a run of motions is remembered by. */
export const summarizeAdvance = (kinds: readonly AdvanceKind[]): AdvanceKind =>
  (['skip', 'reduced_motion', 'watchdog'] as const).find((kind) => kinds.includes(kind)) ??
  'transition';
