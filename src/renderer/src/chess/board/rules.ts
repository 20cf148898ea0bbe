import { Chess, type Move, type Square } from 'chess.js';
import type { Ply } from '#shared/chess/state';
import { START_FEN } from './squares';

/** A square to which a piece can move. */
export interface Target {
  to: string;
  capture: boolean;
  promotion: boolean;
}

const parts = (uci: string) => ({
  from: uci.slice(0, 2),
  to: uci.slice(2, 4),
  promotion: uci.charAt(4) || undefined,
});

function tryOn<Answer>(fen: string, evaluate: (game: Chess) => Answer, fallback: Answer): Answer {
  try {
    return evaluate(new Chess(fen));
  } catch {
    return fallback;
  }
}

/** Returns the position after a move, or the same position if the move is illegal. */
export const fenAfter = (fen: string, uci: string): string =>
  tryOn(fen, (game) => game.move(parts(uci)) && game.fen(), fen);

/** Returns the positions of a stored game, up to the first illegal move. */
export function replayed(moves: readonly Pick<Ply, 'san' | 'uci'>[]): Ply[] {
  const plies: Ply[] = [];
  let before = START_FEN;
  for (const { san, uci } of moves) {
    const fen = fenAfter(before, uci);
    if (fen === before) break;
    plies.push({ san, uci, fen });
    before = fen;
  }
  return plies;
}

/** Returns where the piece on a square can move; nowhere if the position is invalid. */
export const legalTargets = (fen: string, from: string): Target[] =>
  tryOn(fen, (game) => unique(game.moves({ square: from as Square, verbose: true })), []);

/** Merges the four moves of a promoting pawn, one for each new piece. */
function unique(moves: Move[]): Target[] {
  const targets = moves.map((move): [string, Target] => [
    move.to,
    { to: move.to, capture: move.isCapture() || move.isEnPassant(), promotion: move.isPromotion() },
  ]);
  return [...new Map(targets).values()];
}

/** Returns the square of the king in check; `null` if there is none. */
export const checkedKing = (fen: string): string | null =>
  tryOn(
    fen,
    (game) => (game.inCheck() && game.findPiece({ type: 'k', color: game.turn() })[0]) || null,
    null,
  );
