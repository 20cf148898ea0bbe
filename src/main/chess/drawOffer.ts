import type { ChessState } from '#shared/chess/state';

/** The current draw offer, if there is one. */
export class DrawOffer {
  from: ChessState['drawOffer'] = null;
  /** The user has declined the companion's offer. Her next prompt says so. */
  isDeclined = false;

  /** The user offers a draw. Returns `false` if their offer is already open. */
  offerByPlayer(): boolean {
    if (this.from === 'player') return false;
    this.from = 'player';
    this.isDeclined = false;
    return true;
  }

  /** The user answers the companion's offer. Returns `false` if there is none. */
  answer(accept: boolean): boolean {
    if (this.from !== 'ai') return false;
    this.from = null;
    this.isDeclined = !accept;
    return true;
  }

  /** Playing a move declines the other side's offer. */
  declineByMove(by: 'player' | 'ai'): void {
    if (by === 'player') this.answer(false);
    else if (this.from === 'player') this.from = null;
  }
}
