import { randomUUID } from 'node:crypto';
import { Chess, type PieceSymbol } from 'chess.js';
import type { ChessResult, Colour, Ply } from '#shared/chess/state';

/** A move as engines write it, "e7e8q", and as people do, "e8=Q". */
export interface Played {
  uci: string;
  san: string;
}

/** A position, what led to it, and what the rules say of it. */
export class ChessGame {
  readonly id = randomUUID();
  readonly startedAt = Date.now();
  readonly history: Ply[] = [];
  /** What each side has taken, in order. */
  readonly taken: Readonly<Record<Colour, PieceSymbol[]>> = { w: [], b: [] };
  private readonly board = new Chess();

  get fen(): string {
    return this.board.fen();
  }

  get turn(): Colour {
    return this.board.turn();
  }

  get isInCheck(): boolean {
    return this.board.inCheck();
  }

  /** Finds the legal move that a text means, however it is written; null where there is none. */
  read(text: string): Played | null {
    const said = text.trim();
    if (!said) return null;
    const squares = said.toLowerCase().replace(/[^a-h1-8qrbn]/g, '');
    for (const move of [said, squares]) {
      try {
        const { lan, san, from, to, promotion } = new Chess(this.fen).move(move);
        // Whoever names no piece wants a queen.
        const isNamed = !promotion || /[qrbn][+#]?$/i.test(said);
        return isNamed ? { uci: lan, san } : this.read(`${from}${to}q`);
      } catch {
        // The other way of writing may fit.
      }
    }
    return null;
  }

  /** Makes a move; null, and nothing made, where the rules refuse it. */
  play(uci: string): Ply | null {
    try {
      const { lan, san, after, color, captured } = this.board.move({
        from: uci.slice(0, 2),
        to: uci.slice(2, 4),
        ...(uci[4] && { promotion: uci[4] }),
      });
      const ply = { san, uci: lan, fen: after };
      this.history.push(ply);
      if (captured) this.taken[color].push(captured);
      return ply;
    } catch {
      return null;
    }
  }

  /** How it has ended by the rules; null while it goes on. */
  outcome(): ChessResult | null {
    const { board } = this;
    const draw = (reason: ChessResult['reason']) => ({ winner: null, reason });
    if (board.isCheckmate()) return { winner: this.turn === 'w' ? 'b' : 'w', reason: 'checkmate' };
    if (board.isStalemate()) return draw('stalemate');
    if (board.isThreefoldRepetition()) return draw('draw-repetition');
    if (board.isInsufficientMaterial()) return draw('draw-material');
    if (board.isDrawByFiftyMoves()) return draw('draw-fifty');
    return null;
  }

  /** How many moves a side has made. */
  movesOf(colour: Colour): number {
    const plies = this.history.length;
    return colour === 'w' ? Math.ceil(plies / 2) : Math.floor(plies / 2);
  }
}
