import { useEffect, useState } from 'react';
import { nextTickDelay, widgetTick } from '#shared/rooms/widgets/text';
import type { RoomWidget } from '#shared/rooms/widgets/widget';

type Tick = NonNullable<ReturnType<typeof widgetTick>>;

/** Calls `onTick` after each whole second or minute. Returns a function that stops it. */
function startWidgetTicker(tick: Tick, read: () => Date, onTick: (date: Date) => void) {
  let timer: ReturnType<typeof setTimeout>;
  const schedule = (date: Date) => {
    const delay = nextTickDelay(date.getTime(), tick, date.getTimezoneOffset());
    timer = setTimeout(() => {
      const now = read();
      onTick(now);
      schedule(now);
    }, delay);
  };
  schedule(read());
  return () => clearTimeout(timer);
}

/** Returns the time for widgets. It stands still unless `running`. */
export function useWidgetNow(widgets: readonly RoomWidget[], running: boolean, clock: () => Date) {
  const [now, setNow] = useState(clock);
  const tick = widgetTick(widgets);
  useEffect(() => {
    if (!running) return;
    setNow(clock());
    return tick ? startWidgetTicker(tick, clock, setNow) : undefined;
  }, [tick, running, clock]);
  return now;
}
