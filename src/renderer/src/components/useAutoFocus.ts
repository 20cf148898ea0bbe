import { type RefObject, useEffect, useEffectEvent } from 'react';

const AFTER_MS = 60;

const isField = (element: Element | null) => element?.matches('input, textarea, select') === true;

/** Focuses a field shortly after it has appeared. */
export function useAutoFocus(isWanted: boolean, field: () => HTMLElement | null | undefined): void {
  const focus = useEffectEvent((before: Element | null) => {
    // Don't take the focus from a field that the user has entered since.
    const focused = document.activeElement;
    if (focused === before || !isField(focused)) field()?.focus();
  });
  useEffect(() => {
    if (!isWanted) return;
    const timer = setTimeout(focus, AFTER_MS, document.activeElement);
    return () => clearTimeout(timer);
  }, [isWanted]);
}

/**
 * Focuses the first button of newly opened content once it is ready, unless the user is in a field.
 */
export function useFirstButton(place: RefObject<HTMLElement | null>, isReady = true): void {
  useEffect(() => {
    if (!isReady) return;
    const timer = setTimeout(() => {
      if (!isField(document.activeElement)) place.current?.querySelector('button')?.focus();
    }, AFTER_MS);
    return () => clearTimeout(timer);
  }, [place, isReady]);
}
