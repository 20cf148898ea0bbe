import { inside, type Point } from '../../kezlink/host/geometry';
import {
  type ActPlace,
  SECURE_INPUT_ERROR,
  USER_INPUT_ERROR,
  type UserInput,
} from '../helper/protocol';
import { sharedWindows, VISIBLE_ALPHA } from '../scope/sharedWindows';
import type { Machine } from './machine';

const CHECK_INTERVAL_MS = 10;

/** Limits input to one window, and ends it as soon as the user touches mouse or keyboard. */
export class Watch {
  private place: ActPlace | undefined;
  private seenFocus: number | undefined;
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
    this.timer = setInterval(() => this.checkUserInput(), CHECK_INTERVAL_MS);
  }

  stop(): void {
    clearInterval(this.timer);
    this.place = undefined;
    this.machine.stopWatching();
  }

  /** Called at each look at the screen. Keys may go to the window that has the focus now. */
  noteFocus(): void {
    if (this.place) this.seenFocus = this.machine.keyFocus().windowId;
  }

  checkUserInput(): void {
    const input = this.place && this.machine.userInput();
    if (!input) return;
    this.isLocked = true;
    this.stop();
    this.onUserInput(input);
  }

  /** Returns the place where input is allowed. Throws if there is none. */
  private allowedPlace(): ActPlace {
    this.checkUserInput();
    if (this.isLocked) {
      throw new Error(`${USER_INPUT_ERROR} (actions refused until the watcher is re-armed)`);
    }
    if (!this.place) throw new Error('refused: nobody watches for the user');
    return this.place;
  }

  checkAllowed(): void {
    this.allowedPlace();
  }

  /** Throws unless input at this point reaches the shared window. */
  checkPoint(point: Point): void {
    const { pid, windowId, through } = this.allowedPlace();
    const windows = this.machine.windows();
    const shared = windows.find(({ id }) => id === windowId);
    if (!shared || shared.pid !== pid) throw new Error('refused: the shared window has gone');
    if (!inside(point, shared.bounds)) throw new Error('refused: outside the shared window');
    const top = windows.find(
      ({ id, alpha, bounds }) =>
        alpha > VISIBLE_ALPHA && inside(point, bounds) && !through.includes(id),
    );
    if (!top || !sharedWindows(windows, windowId).includes(top)) {
      throw new Error('refused: another window covers the shared window there');
    }
  }

  /** Throws unless keys reach the window that had the focus at the last look. */
  checkKeys(entersText: boolean): void {
    const place = this.allowedPlace();
    const focus = this.machine.keyFocus();
    const shared = sharedWindows(this.machine.windows(), place.windowId);
    if (focus.pid !== place.pid || !shared.some(({ id }) => id === focus.windowId)) {
      throw new Error('refused: the keyboard focus is not on the shared window');
    }
    if (focus.windowId !== this.seenFocus) {
      throw new Error('refused: another window has the keyboard focus since the last look');
    }
    if (entersText && focus.isSecret) {
      throw new Error(`${SECURE_INPUT_ERROR}: a password field has the keyboard focus`);
    }
  }
}
