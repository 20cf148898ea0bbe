import { useSyncExternalStore } from 'react';

const listeners = new Set<() => void>();
let ticks = 0;
let timer: ReturnType<typeof setInterval> | undefined;

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  timer ??= setInterval(() => {
    ticks++;
    for (const each of listeners) each();
  }, 60_000);
  return () => {
    listeners.delete(listener);
    if (listeners.size) return;
    clearInterval(timer);
    timer = undefined;
  };
}

/** Renders the component again every minute, for texts such as "5 minutes ago". */
export const useMinuteTick = (): number => useSyncExternalStore(subscribe, () => ticks);
