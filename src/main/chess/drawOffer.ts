import type { ChessState } from '#shared/chess/state';

/** The offer of a draw that lies on the table, if there is one. */
export class DrawOffer {
  from: ChessState['drawOffer'] = null;
  /** She offered one, and they didn't want it. She is told with her next move. */
  isDeclined = false;

  /** The user offers one; false if theirs lies there already. */
  byPlayer(): boolean {
    if (this.from === 'player') return false;
    this.from = 'player';
    this.isDeclined = false;
    return true;
  }

  /** The user answers hers; false if there is none. */
  answer(accept: boolean): boolean {
    if (this.from !== 'ai') return false;
    this.from = null;
    this.isDeclined = !accept;
    return true;
  }

  /** Whoever plays on doesn't want the other's. */
  playedOn(by: 'player' | 'ai'): void {
    if (by === 'player') this.answer(false);
    else if (this.from === 'player') this.from = null;
  }
}
