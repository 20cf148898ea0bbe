import type { DockAction, DockButton } from '#shared/entrance/dock';
import type { Rect } from '#shared/entrance/rect';
import type { Poke } from '#shared/ipc/roomHost';
import type { HostCountKey } from '../pipe';
import { ClickClassifier, LONG_PRESS_MS, type PressPoint } from './clicks';
import type { DesktopPress } from './desktop';
import { isNearMiss, type PressTarget, pressTarget } from './geometry';

interface PressCallbacks {
  /** Called when the button goes down on the companion, whatever the press turns out to be. */
  press: () => void;
  poke: (kind: Poke) => void;
  dock: (id: DockAction) => void;
  count: (key: HostCountKey) => void;
}

/** Turns presses on the desktop into clicks on the companion and the dock. */
export class Presses {
  /** Where the companion is in the page. */
  her: Rect | null = null;
  /** The dock's buttons, below her. */
  dock: DockButton[] = [];
  private down: { at: PressPoint; target: PressTarget } | null = null;
  private readonly clicks: ClickClassifier;

  constructor(
    doubleClickMs: number,
    private readonly callbacks: PressCallbacks,
  ) {
    this.clicks = new ClickClassifier(doubleClickMs, {
      poke: callbacks.poke,
      press: (outcome) => callbacks.count(`press_${outcome}`),
    });
  }

  /** Handles a press, given in the page's coordinates. */
  handlePress({ kind, ...at }: DesktopPress): void {
    if (kind === 'down') {
      const target = pressTarget(at, this.her, this.dock);
      this.down = { at, target };
      if (target === 'her') this.callbacks.press();
      else if (!target && isNearMiss(at, this.her)) this.callbacks.count('press_near_miss');
      return;
    }
    const { down } = this;
    this.down = null;
    if (!down?.target) return;
    if (down.target === 'her') this.clicks.press(down.at, at);
    else if (
      pressTarget(at, this.her, this.dock) === down.target &&
      at.t - down.at.t < LONG_PRESS_MS
    ) {
      this.callbacks.dock(down.target);
    }
  }

  dispose(): void {
    this.clicks.dispose();
  }
}
