import type { Watcher } from '../../stores/sharing';

export interface CaptureOptions {
  /** The picture has ended by itself. Without this, the share then ends as "capture_lost". */
  onEnded?: () => void;
  /** She saw it a moment ago, and needs no look to begin with. */
  skipOpening?: boolean;
  /** She may do what the user says: it has to be certain that nobody on the screen said it. */
  mayAct?: boolean;
}

/** A companion's look at a window or a screen, until it is stopped. */
export interface Capture {
  readonly stream: MediaStream;
  readonly watcher: Watcher;
  stop(): void;
  /** While it is paused, she sees only what the user speaks of. */
  setPaused(paused: boolean): void;
  /** She has just said something, and leaves the user in peace for a while and this much longer. */
  noteSpoke(quietExtraMs?: number): void;
}

/** Rejects where there is no picture to be had; `captureErrorClass` tells why. */
export type StartCapture = (
  characterId: string,
  sourceId: string,
  sourceName: string,
  options?: CaptureOptions,
) => Promise<Capture>;
