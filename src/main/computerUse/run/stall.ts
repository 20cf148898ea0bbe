import type { Frame } from '../frame';

/** Pictures look the same if their grey values differ less than this on average. */
const STALL_DIFF = 1.5;

const greysOf = (thumb: string) => Buffer.from(thumb, 'hex');

/** Whether the screen has changed. Returns `true` if the pictures can't be compared. */
function hasChanged(before: string | undefined, now: string | undefined): boolean {
  if (!before || !now || before.length !== now.length || now.length % 2 === 1) return true;
  const old = greysOf(before);
  const sum = greysOf(now).reduce((sum, grey, at) => sum + Math.abs(grey - (old[at] ?? 0)), 0);
  return sum / old.length >= STALL_DIFF;
}

/** Notices when several actions in a row change nothing on the screen. */
export class StallWatch {
  /** How often the screen was stuck. */
  times = 0;
  private unchanged = 0;
  private last: string | undefined;

  constructor(private readonly actions: number) {}

  /** Takes the picture after each step. Returns whether the screen is stuck. */
  note({ thumb }: Pick<Frame, 'thumb'>, hasActed: boolean): boolean {
    if (hasActed) this.unchanged = hasChanged(this.last, thumb) ? 0 : this.unchanged + 1;
    this.last = thumb;
    if (this.unchanged < this.actions) return false;
    this.unchanged = 0;
    this.times++;
    return true;
  }
}
