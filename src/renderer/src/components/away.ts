import { useSyncExternalStore } from 'react';

let isUserAway = false;
const listeners = new Set<() => void>();

/** Whether the user is in another window. Only windows that call `noticeAbsence` ever tell so. */
export const isAway = (): boolean => isUserAway;

/** Calls `listener` whenever the user leaves or comes back. Returns what ends that. */
export function onAway(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const useIsAway = (): boolean => useSyncExternalStore(onAway, isAway);

/**
 * Lets endless motion rest while the window lacks the focus. Nothing else tells a page that it is
 * hidden: its window is kept awake, because it listens and records behind games.
 */
export function noticeAbsence(): void {
  const look = () => {
    isUserAway = !document.hasFocus();
    document.documentElement.toggleAttribute('data-away', isUserAway);
    for (const listener of listeners) listener();
  };
  for (const event of ['focus', 'blur']) window.addEventListener(event, look);
  look();
}
