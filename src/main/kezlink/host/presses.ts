import type { DockAction, DockButton } from '#shared/entrance/dock';
import type { Rect } from '#shared/entrance/rect';
import type { Poke } from '#shared/ipc/roomHost';
import type { HostCountKey } from '../pipe';
import { ClickClassifier, LONG_PRESS_MS, type PressPoint } from './clicks';
import type { DesktopPress } from './desktop';
import { isNearMiss, type PressTarget, pressTarget } from './geometry';

interface Heard {
  /** A button went down on her; what the press is shows later. */
  press: () => void;
  poke: (kind: Poke) => void;
  dock: (id: DockAction) => void;
  count: (key: HostCountKey) => void;
}

/** Makes of what the mouse does on the desktop what it means to her. */
export class Presses {
  /** Where she is in the page, and the buttons below her. */
  her: Rect | null = null;
  dock: DockButton[] = [];
  private down: { at: PressPoint; target: PressTarget } | null = null;
  private readonly clicks: ClickClassifier;

  constructor(
    doubleClickMs: number,
    private readonly heard: Heard,
  ) {
    this.clicks = new ClickClassifier(doubleClickMs, {
      poke: heard.poke,
      press: (outcome) => heard.count(`press_${outcome}`),
    });
  }

  /** Takes a press in the coordinates of the page. */
  take({ kind, ...at }: DesktopPress): void {
    if (kind === 'down') {
      const target = pressTarget(at, this.her, this.dock);
      this.down = { at, target };
      if (target === 'her') this.heard.press();
      else if (!target && isNearMiss(at, this.her)) this.heard.count('press_near_miss');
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
      this.heard.dock(down.target);
    }
  }

  dispose(): void {
    this.clicks.dispose();
  }
}
