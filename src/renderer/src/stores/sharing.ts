import type { GameSelection } from '#shared/backseat/games';
import type { BackseatEndReason } from '#shared/backseat/reasons';
import type { TickResult } from '#shared/backseat/session';
import { onProfileEnd, profileStore } from '../link/profileStore';

/** The time in which somebody spoke, in milliseconds as from `Date.now()`. */
interface Span {
  t0: number;
  t1: number;
}

/** What the microphone may have picked up from the shared screen. */
export interface ScreenSound {
  /** The volume in steps of 32 ms. */
  envelope: readonly { at: number; db: number }[];
  /** The speech in the screen's sound. */
  transcript: string;
}

/** The connection between a call and the companion who watches the screen. */
export interface Watcher {
  /** Keeps the current picture, since the user's next words are about it. */
  noticeSpeech(): void;
  /**
   * Sends the user's words with the picture from when they began to speak. For a written line,
   * `speech` is `null` and the picture is current. Resolves to `null` if there is no picture.
   */
  hear(
    text: string,
    speech: (Span & { ttsGapMs: number | null }) | null,
  ): Promise<TickResult | null>;
  /** Returns how much the picture has changed since then, from 0 to 1; `null` if unknown. */
  sceneChangeSince(at: number): number | null;
  soundDuring(span: Span): ScreenSound;
  /** Tells whether somebody on the screen seems to be speaking. */
  isTalking(): boolean;
  /** The screen's sound includes her own voice, because the computer plays it. */
  hearsHerself: boolean;
  /** Resolves once the latest sound is transcribed, or after a time limit. */
  soundUnderstood(): Promise<void>;
}

/** A screen shared with a companion. */
export interface Share {
  characterId: string;
  sourceName: string;
  /** The shared picture, for the user's preview. */
  stream: MediaStream;
  watcher: Watcher;
}

/** A game's window that is shared as soon as it opens. */
export interface AwaitedWindow {
  characterId: string;
  game: GameSelection;
  /** The window was shared before and has closed. */
  resumed: boolean;
  /** Sharing the window has failed, so the user has to try again. */
  stalled: boolean;
}

interface Sharing {
  share: Share | null;
  awaited: AwaitedWindow | null;
  /** The companion with whom sharing is about to start. */
  starting: string | null;
  /** Why the last attempt to share has failed. */
  error: string | null;
  /** Ends the share, even if it is still starting or awaiting a window. */
  stop: (reason: BackseatEndReason) => unknown;
}

/** The shared screen and its companion. Only `backseat` writes it. */
export const useSharing = profileStore<Sharing>({
  share: null,
  awaited: null,
  starting: null,
  error: null,
  stop: () => {},
});
onProfileEnd(() => useSharing.getState().stop('scope_changed'));

/** Returns the companion who sees the user's screen, or is about to. */
export const watcherOf = ({ share, starting, awaited }: Sharing): string | null =>
  share?.characterId ?? starting ?? awaited?.characterId ?? null;
