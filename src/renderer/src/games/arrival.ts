import { type RefObject, useEffect } from 'react';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';

/** The screen of a game that the user has just chosen. */
let chosen: View | undefined;

/** Has the keyboard go along to the game that `open` opens, where it did so in the window. */
export function followTo(open: () => void): void {
  const { view } = useUiStore.getState();
  open();
  const now = useUiStore.getState().view;
  if (now !== view) chosen = now;
}

/** Where the keyboard arrives: the name of the place is read, and what is in it comes next. */
export function useArrival(place: RefObject<HTMLElement | null>): void {
  const view = useUiStore((state) => state.view);
  useEffect(() => {
    if (view !== chosen) return;
    chosen = undefined;
    place.current?.focus({ preventScroll: true });
  }, [view, place]);
}
