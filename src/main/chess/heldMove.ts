import type { Played } from './game';
import type { Say } from './talk';

/** Her decided move lands after so long, and so many answers, even if no board shows it. */
const LONGEST_MS = 45_000;
const MAX_REPLIES = 4;

/** What she has decided, until the board has shown it. */
export class HeldMove {
  /** The board is to show it. */
  isShown = false;
  private replies = 0;
  private readonly late: NodeJS.Timeout;

  constructor(
    readonly move: Played,
    /** What she says with it. */
    private readonly lines: Say[],
    land: () => void,
  ) {
    this.late = setTimeout(land, LONGEST_MS).unref();
  }

  async speak(): Promise<void> {
    for (const say of this.lines.splice(0)) await say();
  }

  /** Whether she has talked for long enough meanwhile. */
  noteReply(): boolean {
    return ++this.replies >= MAX_REPLIES;
  }

  drop(): void {
    clearTimeout(this.late);
  }
}
