import { useSyncExternalStore } from 'react';

let isUserAway = false;
const listeners = new Set<() => void>();

/** Tells whether the user is in another window. Always false before `noticeAbsence` is called. */
export const isAway = (): boolean => isUserAway;

/**
 * Calls `listener` whenever the user leaves or comes back. Returns a function that unsubscribes.
 */
export function onAway(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const useIsAway = (): boolean => useSyncExternalStore(onAway, isAway);

/**
 * Pauses lasting animations while the window lacks the focus. The page can't use
 * `visibilitychange`: its window is kept awake to listen and record behind games.
 */
export function noticeAbsence(): void {
  const update = () => {
    isUserAway = !document.hasFocus();
    document.documentElement.toggleAttribute('data-away', isUserAway);
    for (const listener of listeners) listener();
  };
  for (const event of ['focus', 'blur']) window.addEventListener(event, update);
  update();
}
