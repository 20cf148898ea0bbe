import type { PointerEvent as ReactPointerEvent } from 'react';

interface DragCallbacks {
  onMove: (dx: number, dy: number) => void;
  onEnd: (dx: number, dy: number) => void;
}

/** Reports the movement of a pressed pointer across the screen, at most once a frame. */
export function followDrag(
  event: ReactPointerEvent<Element>,
  { onMove, onEnd }: DragCallbacks,
): void {
  const { currentTarget: handle, pointerId, screenX, screenY } = event;
  let offset: [dx: number, dy: number] = [0, 0];
  let frame = 0;
  const ending = new AbortController();
  const listen = (
    name: 'pointermove' | 'pointerup' | 'pointercancel',
    listener: (event: Event) => void,
  ) => handle.addEventListener(name, listener, { signal: ending.signal });
  const end = () => {
    cancelAnimationFrame(frame);
    ending.abort();
    onEnd(...offset);
  };
  handle.setPointerCapture(pointerId);
  listen('pointermove', (moved) => {
    const position = moved as PointerEvent;
    offset = [position.screenX - screenX, position.screenY - screenY];
    if (frame) return;
    frame = requestAnimationFrame(() => {
      frame = 0;
      onMove(...offset);
    });
  });
  listen('pointerup', end);
  listen('pointercancel', end);
}
