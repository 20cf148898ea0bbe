import type { Poke } from '#shared/ipc/roomHost';
import type { Point } from './geometry';

export interface PressPoint extends Point {
  /** In milliseconds. */
  t: number;
}

interface Heard {
  poke: (kind: Poke) => void;
  /** What the press was, before it is clear whether another one follows. */
  press: (outcome: 'tap' | 'drag' | 'long') => void;
}

const DRAG_SLOP_PX = 8;
/** Whoever holds her longer than that didn't mean to click. */
export const LONG_PRESS_MS = 1500;

/** Tells clicks, double clicks and drags apart. A single click is told when no second one came. */
export class ClickClassifier {
  private pending: NodeJS.Timeout | undefined;
  private lastTap: PressPoint | undefined;

  constructor(
    private readonly doubleClickMs: number,
    private readonly heard: Heard,
  ) {}

  press(down: PressPoint, up: PressPoint): void {
    if (distance(down, up) > DRAG_SLOP_PX) {
      this.heard.press('drag');
      this.settle('drag');
    } else if (up.t - down.t > LONG_PRESS_MS) {
      this.heard.press('long');
    } else {
      this.heard.press('tap');
      this.tap(up);
    }
  }

  private tap(up: PressPoint): void {
    const { lastTap: before, doubleClickMs: ms } = this;
    const isSecond = before && up.t - before.t <= ms && distance(before, up) <= 2 * DRAG_SLOP_PX;
    this.dispose();
    if (isSecond) this.heard.poke('dblclick');
    else {
      this.lastTap = up;
      this.pending = setTimeout(() => this.settle('click'), ms);
    }
  }

  private settle(kind: Poke): void {
    this.dispose();
    this.heard.poke(kind);
  }

  /** Drops a click that waits for a second one. */
  dispose(): void {
    clearTimeout(this.pending);
    this.lastTap = undefined;
  }
}

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);
