import { Chess, type Move, type Square } from 'chess.js';
import type { Ply } from '#shared/chess/state';
import { START_FEN } from './squares';

/** What can be done on a board. A position that makes no sense allows nothing. */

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

function tryOn<Answer>(fen: string, ask: (game: Chess) => Answer, otherwise: Answer): Answer {
  try {
    return ask(new Chess(fen));
  } catch {
    return otherwise;
  }
}

/** The position after a move; the same one where that can't be played. */
export const fenAfter = (fen: string, uci: string): string =>
  tryOn(fen, (game) => game.move(parts(uci)) && game.fen(), fen);

/** The positions of a game that was kept as its moves, as far as they can be played. */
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

export const legalTargets = (fen: string, from: string): Target[] =>
  tryOn(fen, (game) => unique(game.moves({ square: from as Square, verbose: true })), []);

/** A pawn on its last step has a move for each piece that it can become. */
function unique(moves: Move[]): Target[] {
  const targets = moves.map((move): [string, Target] => [
    move.to,
    { to: move.to, capture: move.isCapture() || move.isEnPassant(), promotion: move.isPromotion() },
  ]);
  return [...new Map(targets).values()];
}

/** Where the king stands who is in check and has to move. */
export const checkedKing = (fen: string): string | null =>
  tryOn(
    fen,
    (game) => (game.inCheck() && game.findPiece({ type: 'k', color: game.turn() })[0]) || null,
    null,
  );
