import { useEffect, useEffectEvent } from 'react';

const AFTER_MS = 60;

/** Gives a field the focus a moment after it has appeared. */
export function useAutoFocus(isWanted: boolean, field: () => HTMLElement | null | undefined): void {
  const take = useEffectEvent((before: Element | null) => {
    // Whoever is in another field by now stays there.
    const at = document.activeElement;
    if (at === before || !at?.matches('input, textarea, select')) field()?.focus();
  });
  useEffect(() => {
    if (!isWanted) return;
    const timer = setTimeout(take, AFTER_MS, document.activeElement);
    return () => clearTimeout(timer);
  }, [isWanted]);
}
