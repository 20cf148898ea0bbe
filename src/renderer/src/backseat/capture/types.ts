import type { Watcher } from '../../stores/sharing';

export interface CaptureOptions {
  /** Called when the picture ends unexpectedly. Without it, the share ends as "capture_lost". */
  onEnded?: () => void;
  /** Skips the first look, because the companion saw the source a moment ago. */
  skipOpening?: boolean;
  /**
   * The companion may act on the user's words. It must be certain that they don't come from the
   * screen.
   */
  mayAct?: boolean;
}

/** A running capture of a window or a screen. */
export interface Capture {
  readonly stream: MediaStream;
  readonly watcher: Watcher;
  stop(): void;
  /** While paused, the companion sees the screen only when the user speaks of it. */
  setPaused(paused: boolean): void;
  /** Notes that the companion has spoken. She stays quiet for a while, plus `quietExtraMs`. */
  noteSpoke(quietExtraMs?: number): void;
}

/** Rejects if there is no picture. `captureErrorClass` returns the reason. */
export type StartCapture = (
  characterId: string,
  sourceId: string,
  sourceName: string,
  options?: CaptureOptions,
) => Promise<Capture>;
