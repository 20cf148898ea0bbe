import { type RefObject, useEffect, useEffectEvent } from 'react';

const AFTER_MS = 60;

const isField = (at: Element | null) => at?.matches('input, textarea, select') === true;

/** Gives a field the focus a moment after it has appeared. */
export function useAutoFocus(isWanted: boolean, field: () => HTMLElement | null | undefined): void {
  const take = useEffectEvent((before: Element | null) => {
    // Whoever is in another field by now stays there.
    const at = document.activeElement;
    if (at === before || !isField(at)) field()?.focus();
  });
  useEffect(() => {
    if (!isWanted) return;
    const timer = setTimeout(take, AFTER_MS, document.activeElement);
    return () => clearTimeout(timer);
  }, [isWanted]);
}

/**
 * Gives the first button of what has just been opened the focus once it can be pressed, unless the
 * user is in a field.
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
