import type { MoveNotation } from './game';
import type { Say } from './talk';

/** The longest wait for a board to show the move. After that, it is played anyway. */
const MAX_WAIT_MS = 45_000;
const MAX_REPLIES = 4;

/** The move that the companion has chosen, until the board has shown it. */
export class HeldMove {
  /** Whether the board was told to show the move. */
  isShown = false;
  private replies = 0;
  private readonly timeout: NodeJS.Timeout;

  constructor(
    readonly move: MoveNotation,
    /** What the companion says with the move. */
    private readonly lines: Say[],
    land: () => void,
  ) {
    this.timeout = setTimeout(land, MAX_WAIT_MS).unref();
  }

  async speak(): Promise<void> {
    for (const say of this.lines.splice(0)) await say();
  }

  /** Counts a reply. Returns whether the move has waited long enough. */
  noteReply(): boolean {
    return ++this.replies >= MAX_REPLIES;
  }

  drop(): void {
    clearTimeout(this.timeout);
  }
}
