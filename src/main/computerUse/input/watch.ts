import { inside, type Point } from '../../kezlink/host/geometry';
import {
  type ActPlace,
  SECURE_INPUT_ERROR,
  USER_INPUT_ERROR,
  type UserInput,
} from '../helper/protocol';
import type { Machine } from './machine';

const LOOK_MS = 10;
const VISIBLE_ALPHA = 0.01;

/** Keeps what is done to one window, and ends it as soon as the user does anything by themselves. */
export class Watch {
  private place: ActPlace | undefined;
  private lookedAt: number | undefined;
  private isLocked = false;
  private timer: NodeJS.Timeout | undefined;

  constructor(
    private readonly machine: Machine,
    private readonly onUserInput: (input: Pick<UserInput, 'kind' | 'source'>) => void,
  ) {}

  async start(place: ActPlace): Promise<void> {
    this.stop();
    await this.machine.startWatching();
    this.place = place;
    this.isLocked = false;
    this.noteFocus();
    this.timer = setInterval(() => this.lookForUser(), LOOK_MS);
  }

  stop(): void {
    clearInterval(this.timer);
    this.place = undefined;
    this.machine.stopWatching();
  }

  /** She looks at the screen now: keys may go where they would go at this moment. */
  noteFocus(): void {
    if (this.place) this.lookedAt = this.machine.keyFocus().windowId;
  }

  lookForUser(): void {
    const input = this.place && this.machine.userInput();
    if (!input) return;
    this.isLocked = true;
    this.stop();
    this.onUserInput(input);
  }

  /** The place where something may be done now; fails where nothing may. */
  private placeNow(): ActPlace {
    this.lookForUser();
    if (this.isLocked) {
      throw new Error(`${USER_INPUT_ERROR} (actions refused until the watcher is re-armed)`);
    }
    if (!this.place) throw new Error('refused: nobody watches for the user');
    return this.place;
  }

  checkAllowed(): void {
    this.placeNow();
  }

  /** Fails unless what is done at the point reaches the shared window. */
  checkPoint(point: Point): void {
    const place = this.placeNow();
    const { pid, windowId, through } = place;
    const windows = this.machine.windows();
    const shared = windows.find(({ id }) => id === windowId);
    if (!shared || shared.pid !== pid) throw new Error('refused: the shared window has gone');
    if (!inside(point, shared.bounds)) throw new Error('refused: outside the shared window');
    const top = windows.find(
      ({ id, alpha, bounds }) =>
        alpha > VISIBLE_ALPHA && inside(point, bounds) && !through.includes(id),
    );
    if (top?.pid !== pid || !this.isAtPlace(place, top.id)) {
      throw new Error('refused: another window covers the shared window there');
    }
  }

  /** The shared window, or a dialog over it: the program may have others, which nobody shared. */
  private isAtPlace({ pid, windowId }: ActPlace, reached: number | undefined): boolean {
    if (reached === windowId) return true;
    const windows = this.machine.windows();
    const shared = windows.find(({ id }) => id === windowId);
    const usual = windows.filter(
      (window) => window.pid === pid && window.layer === 0 && window.alpha > VISIBLE_ALPHA,
    );
    // Menus and palettes may lie anywhere: they belong to the usual window in front.
    const over = usual.find(({ id }) => id === reached) ?? usual[0] ?? shared;
    if (!shared || !over) return false;
    if (over === shared) return true;
    const { x, y, w, h } = over.bounds;
    // A browser's windows often lie one on the other. A dialog is smaller.
    const isAnother = Boolean(over.title) && w * h >= shared.bounds.w * shared.bounds.h;
    return !isAnother && inside({ x: x + w / 2, y: y + h / 2 }, shared.bounds);
  }

  /** Fails unless keys reach the window that had them when she last looked. */
  checkKeys(entersText: boolean): void {
    const place = this.placeNow();
    const focus = this.machine.keyFocus();
    if (focus.pid !== place.pid || !this.isAtPlace(place, focus.windowId))
      throw new Error('refused: the keyboard focus is not on the shared window');
    if (focus.windowId !== this.lookedAt) {
      throw new Error('refused: another window has the keyboard focus since the last look');
    }
    if (entersText && focus.isSecret) {
      throw new Error(`${SECURE_INPUT_ERROR}: a password field has the keyboard focus`);
    }
  }
}
