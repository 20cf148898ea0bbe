import type { Poke } from '#shared/ipc/roomHost';
import type { Point } from './geometry';

export interface PressPoint extends Point {
  /** When it happened, in milliseconds. */
  t: number;
}

interface ClickCallbacks {
  poke: (kind: Poke) => void;
  /** Called at once, before it is clear whether a second click follows. */
  press: (outcome: 'tap' | 'drag' | 'long') => void;
}

const DRAG_SLOP_PX = 8;
/** A longer press isn't a click. */
export const LONG_PRESS_MS = 1500;

/**
 * Tells clicks, double clicks and drags apart. Reports a single click once no second one can
 * follow.
 */
export class ClickClassifier {
  private pending: NodeJS.Timeout | undefined;
  private lastTap: PressPoint | undefined;

  constructor(
    private readonly doubleClickMs: number,
    private readonly callbacks: ClickCallbacks,
  ) {}

  press(down: PressPoint, up: PressPoint): void {
    if (distance(down, up) > DRAG_SLOP_PX) {
      this.callbacks.press('drag');
      this.settle('drag');
    } else if (up.t - down.t > LONG_PRESS_MS) {
      this.callbacks.press('long');
    } else {
      this.callbacks.press('tap');
      this.tap(up);
    }
  }

  private tap(up: PressPoint): void {
    const { lastTap: before, doubleClickMs: ms } = this;
    const isSecond = before && up.t - before.t <= ms && distance(before, up) <= 2 * DRAG_SLOP_PX;
    this.dispose();
    if (isSecond) this.callbacks.poke('dblclick');
    else {
      this.lastTap = up;
      this.pending = setTimeout(() => this.settle('click'), ms);
    }
  }

  private settle(kind: Poke): void {
    this.dispose();
    this.callbacks.poke(kind);
  }

  /** Drops a click that still waits for a second one. */
  dispose(): void {
    clearTimeout(this.pending);
    this.lastTap = undefined;
  }
}

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);
