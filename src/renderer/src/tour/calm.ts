import { useEffect, useEffectEvent } from 'react';
import { useIsInCall } from '../call/screens/callers';
import type { View } from '../stores/places';
import { isAnyGoingOn, usePlaying } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { useIsFirstMoment } from './firstMomentStore';
import { useIsInTutorial } from './tutorialStore';

const POLL_MS = 3000;

export const isDialogOpen = () => document.querySelector('[aria-modal="true"]') !== null;

/** The user is in the middle of a line. */
function isWriting(): boolean {
  const field = document.activeElement;
  return (
    field instanceof HTMLElement &&
    field.matches('textarea, input:is([type="text"], :not([type]))') &&
    (field as HTMLInputElement).value !== ''
  );
}

/** Whether the user is on one of these screens, neither playing nor on a call with a companion. */
export function useHasTime(views: readonly View['kind'][]): boolean {
  const isCalmView = useUiStore((state) => views.includes(state.view.kind));
  const isPlaying = usePlaying(isAnyGoingOn);
  const isInCall = useIsInCall();
  return isCalmView && !isPlaying && !isInCall;
}

/** The same, for somebody who is neither being shown around nor about to meet a new companion. */
export function useCalm(views: readonly View['kind'][]): boolean {
  const hasTime = useHasTime(views);
  const isFirstMoment = useIsFirstMoment();
  const isInTutorial = useIsInTutorial();
  return hasTime && !isFirstMoment && !isInTutorial;
}

/** Once something is due, waits for the user to be calm this long, with no dialog open and nothing half written. */
export function useCalmMoment(isDue: boolean, isCalm: boolean, ms: number, act: () => void): void {
  const come = useEffectEvent(act);
  useEffect(() => {
    if (!isDue || !isCalm) return;
    const look = () => {
      if (isDialogOpen() || isWriting()) timer = setTimeout(look, POLL_MS);
      else come();
    };
    let timer = setTimeout(look, ms);
    return () => clearTimeout(timer);
  }, [isDue, isCalm, ms]);
}
