import type { BackseatEndReason } from '#shared/backseat/reasons';
import type { SpeechContext } from '#shared/chatTurn';
import { kez } from '../../link/kez';
import { useSharing, type Watcher, watcherOf } from '../../stores/sharing';
import { createStaleGate } from '../hearing/staleLine';
import type { LineOptions } from './companionVoices';

/** The longest that a remark waits for a voice on the screen to pause. */
const MAX_PAUSE_WAIT_MS = 8000;

const { getState: sharing } = useSharing;

/** Whether a companion sees the user's screen. She then comments on it without being asked. */
export const isWatching = (characterId: string): boolean =>
  sharing().share?.characterId === characterId;

export const isScreenShared = (): boolean => sharing().share !== null;

/** Returns what a companion sees of the screen; `null` if she doesn't watch. */
export const eyesOf = (characterId: string): Watcher | null =>
  isWatching(characterId) ? (sharing().share?.watcher ?? null) : null;

/** Returns what the watching companion sees; `null` if nobody watches. */
export const eyesOnScreen = (): Watcher | null => sharing().share?.watcher ?? null;

/** Calls back when the user stops sharing. Returns a function that cancels it. */
export const onShareEnd = (listener: () => void): (() => void) =>
  useSharing.subscribe((now, before) => {
    if (before.share && !now.share) listener();
  });

/** Drops the watching companion's next remark, because the user has interrupted her. */
export function interruptWatcher(): void {
  const { share } = sharing();
  if (share) kez.backseatInterrupt(share.characterId).catch(() => {});
}

/**
 * Ends the screen share of a companion who has left the call. Also ends one that is still starting
 * or has failed.
 */
export function closeEyes(characterId: string, reason: BackseatEndReason): void {
  const state = sharing();
  if ([characterId, null].includes(watcherOf(state))) state.stop(reason);
}

/** Returns a function that tells whether a remark must still wait for a voice on the screen. */
function waitForPause(): () => boolean {
  const deadline = Date.now() + MAX_PAUSE_WAIT_MS;
  return () => Date.now() < deadline && (eyesOnScreen()?.isTalking() ?? false);
}

/** Returns how to queue a line that comments on the screen or asks for a confirmation. */
export function screenLine(
  characterId: string,
  text: string,
  { isRemark, ambientCapturedAt, confirmId, prev }: SpeechContext,
): LineOptions & { isLate: boolean } {
  const report = (completed: boolean) => {
    if (confirmId) kez.backseatLineHeard({ characterId, confirmId, completed }).catch(() => {});
  };
  const isEarly = isRemark && !prev ? waitForPause() : undefined;
  if (ambientCapturedAt === undefined) return { isLate: false, isEarly, onDone: report };
  const isStale = createStaleGate(text, ambientCapturedAt, {
    sceneChangeSince: (at) => eyesOnScreen()?.sceneChangeSince(at) ?? null,
  });
  const isLate = isStale('arrival');
  if (isLate) report(false);
  return {
    isLate,
    stale: () => isStale('playhead'),
    isEarly,
    onDone: report,
  };
}
