import type { BackseatEndReason } from '#shared/backseat/reasons';
import type { SpeechContext } from '#shared/chatTurn';
import { kez } from '../../link/kez';
import { useSharing, type Watcher, watcherOf } from '../../stores/sharing';
import { createStaleGate } from '../hearing/staleLine';
import type { LineOptions } from './companionVoices';

/** A voice that goes on for longer isn't waited for. */
const MAX_PAUSE_WAIT_MS = 8000;

const { getState: sharing } = useSharing;

/** Whether a companion sees the user's screen. She speaks of it by herself. */
export const isWatching = (characterId: string): boolean =>
  sharing().share?.characterId === characterId;

export const isScreenShared = (): boolean => sharing().share !== null;

/** Her eyes on the screen, if she has any there. */
export const eyesOf = (characterId: string): Watcher | null =>
  isWatching(characterId) ? (sharing().share?.watcher ?? null) : null;

/** The eyes of whoever watches. */
export const eyesOnScreen = (): Watcher | null => sharing().share?.watcher ?? null;

/** Tells when the user has stopped showing their screen. The answer ends that. */
export const onShareEnd = (listener: () => void): (() => void) =>
  useSharing.subscribe((now, before) => {
    if (before.share && !now.share) listener();
  });

/** The user talks over whoever watches: what she was about to say is old. */
export function interruptWatcher(): void {
  const { share } = sharing();
  if (share) kez.backseatInterrupt(share.characterId).catch(() => {});
}

/**
 * A companion has left the call, and sees nothing any more; nor will she, if that was on its way. What
 * kept her from it is over, too.
 */
export function closeEyes(characterId: string, reason: BackseatEndReason): void {
  const state = sharing();
  if ([characterId, null].includes(watcherOf(state))) state.stop(reason);
}

/** Returns whether a remark still has to wait for a voice on the screen to pause. */
function waitForPause(): () => boolean {
  const until = Date.now() + MAX_PAUSE_WAIT_MS;
  return () => Date.now() < until && (eyesOnScreen()?.isTalking() ?? false);
}

/** What becomes of a line in the queue that speaks of the screen, or asks something. */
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
