import { randomUUID } from 'node:crypto';
import { Chess, type PieceSymbol } from 'chess.js';
import type { ChessResult, Colour, Ply } from '#shared/chess/state';

/** A move in both notations: "e7e8q" for engines, "e8=Q" for people. */
export interface MoveNotation {
  uci: string;
  san: string;
}

/** A chess game: its position, its moves, and the rules. */
export class ChessGame {
  readonly id = randomUUID();
  readonly startedAt = Date.now();
  readonly history: Ply[] = [];
  /** The pieces that each side has captured, in order. */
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

  /** Parses a move in any notation. Returns `null` if it isn't legal. */
  parseMove(text: string): MoveNotation | null {
    const input = text.trim();
    if (!input) return null;
    const squares = input.toLowerCase().replace(/[^a-h1-8qrbn]/g, '');
    for (const move of [input, squares]) {
      try {
        const { lan, san, from, to, promotion } = new Chess(this.fen).move(move);
        // Without a named piece, promote to a queen.
        const isNamed = !promotion || /[qrbn][+#]?$/i.test(input);
        return isNamed ? { uci: lan, san } : this.parseMove(`${from}${to}q`);
      } catch {
        // Try the other notation.
      }
    }
    return null;
  }

  /** Makes a move. Returns `null` if it isn't legal. */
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

  /** Returns the result by the rules, or `null` while the game goes on. */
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

  movesOf(colour: Colour): number {
    const plies = this.history.length;
    return colour === 'w' ? Math.ceil(plies / 2) : Math.floor(plies / 2);
  }
}
