import type { GameSelection } from '#shared/backseat/games';
import type { BackseatEndReason } from '#shared/backseat/reasons';
import type { TickResult } from '#shared/backseat/session';
import { onProfileEnd, profileStore } from '../link/profileStore';

/** From when to when somebody spoke, as `Date.now()` has it. */
interface Span {
  t0: number;
  t1: number;
}

/** What the microphone may have heard of the shared screen. */
export interface ScreenSound {
  /** How loud it was, in steps of 32 ms. */
  envelope: readonly { at: number; db: number }[];
  /** What was said there. */
  transcript: string;
}

/** The eyes of the companion who watches, as a call knows them. */
export interface Watcher {
  /** The user begins to speak: what the screen shows now is what they speak of. */
  noticeSpeech(): void;
  /**
   * Tells her what the user said, with the picture of when they began; for what they wrote, `said` is
   * null, and the picture is of now. Answers null when there is none: she then does without it.
   */
  hear(text: string, said: (Span & { ttsGapMs: number | null }) | null): Promise<TickResult | null>;
  /** How much the picture has changed since, from 0 to 1; null when nobody can tell. */
  sceneChangeSince(at: number): number | null;
  soundDuring(span: Span): ScreenSound;
  /** Somebody on the screen seems to be speaking. */
  isTalking(): boolean;
  /** The screen's sound has her own voice in it, as everything that the computer plays. */
  hearsHerself: boolean;
  /** Settles once the latest of the sound is understood, or takes too long. */
  soundUnderstood(): Promise<void>;
}

/** A companion sees the user's screen. */
export interface Share {
  characterId: string;
  sourceName: string;
  /** What she sees, for the user to see too. */
  stream: MediaStream;
  watcher: Watcher;
}

/** A game's window is shared as soon as it is there. */
export interface AwaitedWindow {
  characterId: string;
  game: GameSelection;
  /** It was shared before, and has gone. */
  resumed: boolean;
  /** It is there and can't be shared: the user has to try again. */
  stalled: boolean;
}

interface Sharing {
  share: Share | null;
  awaited: AwaitedWindow | null;
  /** Who is about to see something, while that is on its way. */
  starting: string | null;
  /** Why the last one didn't come about. */
  error: string | null;
  /** Ends the share, and also one that is only on its way or awaited. */
  stop: (reason: BackseatEndReason) => unknown;
}

/** What is shown to whom. `backseat` writes it, and everybody else reads it here. */
export const useSharing = profileStore<Sharing>({
  share: null,
  awaited: null,
  starting: null,
  error: null,
  stop: () => {},
});
onProfileEnd(() => useSharing.getState().stop('scope_changed'));

/** Who sees the user's screen, or is about to. */
export const watcherOf = ({ share, starting, awaited }: Sharing): string | null =>
  share?.characterId ?? starting ?? awaited?.characterId ?? null;
