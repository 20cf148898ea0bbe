import type { PointerEvent as ReactPointerEvent } from 'react';

interface Moves {
  onMove: (dx: number, dy: number) => void;
  onEnd: (dx: number, dy: number) => void;
}

/** Follows a pressed pointer over the whole screen, a step a frame at most. */
export function followDrag(event: ReactPointerEvent<Element>, { onMove, onEnd }: Moves): void {
  const { currentTarget: handle, pointerId, screenX, screenY } = event;
  let way: [dx: number, dy: number] = [0, 0];
  let frame = 0;
  const ending = new AbortController();
  const listen = (
    name: 'pointermove' | 'pointerup' | 'pointercancel',
    run: (event: Event) => void,
  ) => handle.addEventListener(name, run, { signal: ending.signal });
  const end = () => {
    cancelAnimationFrame(frame);
    ending.abort();
    onEnd(...way);
  };
  handle.setPointerCapture(pointerId);
  listen('pointermove', (moved) => {
    const to = moved as PointerEvent;
    way = [to.screenX - screenX, to.screenY - screenY];
    if (frame) return;
    frame = requestAnimationFrame(() => {
      frame = 0;
      onMove(...way);
    });
  });
  listen('pointerup', end);
  listen('pointercancel', end);
}
