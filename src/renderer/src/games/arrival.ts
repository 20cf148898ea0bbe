import { type RefObject, useEffect } from 'react';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';

/** The game's screen that was just opened. */
let openedGame: View | undefined;

/** Runs `open`, and moves the focus to the game if it opens in the window. */
export function followTo(open: () => void): void {
  const { view } = useUiStore.getState();
  open();
  const newView = useUiStore.getState().view;
  if (newView !== view) openedGame = newView;
}

/** Focuses `place` if its game was just opened, so that screen readers announce the game. */
export function useArrival(place: RefObject<HTMLElement | null>): void {
  const view = useUiStore((state) => state.view);
  useEffect(() => {
    if (view !== openedGame) return;
    openedGame = undefined;
    place.current?.focus({ preventScroll: true });
  }, [view, place]);
}
