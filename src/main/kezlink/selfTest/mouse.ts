import { screen } from 'electron';
import type { Point } from '../host/geometry';

/** The system's real mouse, controlled by the self-test. */
export interface Mouse {
  moveTo(point: Point): void;
  /** Several clicks in a row make a double click. */
  click(point: Point, count?: number): void;
}

export async function takeMouse(): Promise<Mouse> {
  if (process.platform === 'win32') {
    const { clickMouse, setCursorPos } = await import('../host/windows/system');
    const moveTo = (point: Point) => {
      const { x, y } = screen.dipToScreenPoint(point);
      setCursorPos(x, y);
    };
    return {
      moveTo,
      click: (point, count = 1) => {
        moveTo(point);
        for (let i = 0; i < count; i++) clickMouse();
      },
    };
  }
  const { postMouse } = await import('../host/mac/appKit');
  const moveTo = (point: Point) => postMouse('move', point);
  return {
    moveTo,
    click: (point, count = 1) => {
      moveTo(point);
      for (let nth = 1; nth <= count; nth++) {
        postMouse('down', point, nth);
        postMouse('up', point, nth);
      }
    },
  };
}
