import { useEffect, useEffectEvent } from 'react';
import { useIsInCall } from '../call/screens/callers';
import type { View } from '../stores/places';
import { isAnyGoingOn, usePlaying } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { useIsFirstMoment } from './firstMomentStore';
import { useIsTouring } from './tutorialStore';

const POLL_MS = 3000;

export const isDialogOpen = () => document.querySelector('[aria-modal="true"]') !== null;

/** Whether the focused field contains text that isn't sent yet. */
function isWriting(): boolean {
  const field = document.activeElement;
  return (
    field instanceof HTMLElement &&
    field.matches('textarea, input:is([type="text"], :not([type]))') &&
    (field as HTMLInputElement).value !== ''
  );
}

/** Whether the user is on one of these screens, and neither playing nor on a call. */
export function useHasTime(views: readonly View['kind'][]): boolean {
  const isCalmView = useUiStore((state) => views.includes(state.view.kind));
  const isPlaying = usePlaying(isAnyGoingOn);
  const isInCall = useIsInCall();
  return isCalmView && !isPlaying && !isInCall;
}

/** Like `useHasTime`, but `false` while the tour shows a step, and in a new user's first chat. */
export function useCalm(views: readonly View['kind'][]): boolean {
  const hasTime = useHasTime(views);
  const isFirstMoment = useIsFirstMoment();
  const isTouring = useIsTouring();
  return hasTime && !isFirstMoment && !isTouring;
}

/**
 * Calls `act` once `isDue` and `isCalm` hold for `ms`. Waits while a dialog is open or a line is
 * half written.
 */
export function useCalmMoment(isDue: boolean, isCalm: boolean, ms: number, act: () => void): void {
  const onCalm = useEffectEvent(act);
  useEffect(() => {
    if (!isDue || !isCalm) return;
    const tryNow = () => {
      if (isDialogOpen() || isWriting()) timer = setTimeout(tryNow, POLL_MS);
      else onCalm();
    };
    let timer = setTimeout(tryNow, ms);
    return () => clearTimeout(timer);
  }, [isDue, isCalm, ms]);
}
