import type { PieceSymbol } from 'chess.js';
import type { ChessGame } from './game';
import { PIECE_NAMES } from './words';

const isDear = (piece?: PieceSymbol | ''): piece is 'q' | 'r' => piece === 'q' || piece === 'r';
const LONG_SILENCE = 6;

/**
 * What a friend says a word about before they move; empty where silence is as good. `silent`: how many
 * moves she has made without one.
 */
export function momentOf(game: ChessGame, favourite: string | undefined, silent: number): string {
  const [before = '', last = ''] = game.history.slice(-2).map(({ san }) => san);
  const theirs = game.turn === 'w' ? 'b' : 'w';
  const lost = last.includes('x') ? game.taken[theirs].at(-1) : undefined;
  const prey = favourite && game.takes(favourite);
  if (game.history.length < 2) return 'The game has just begun.';
  if (last.includes('=')) return 'They have just made a new piece of a pawn.';
  if (lost && before.includes('x') && game.taken[game.turn].at(-1) === lost) {
    return lost === 'q' ? 'The queens have just been traded.' : '';
  }
  if (isDear(lost)) return `They have just taken your ${PIECE_NAMES[lost]}.`;
  // Whoever has just spoken needs no second word for less.
  if (silent < 2) return '';
  if (isDear(prey)) return `You see a way to take their ${PIECE_NAMES[prey]}.`;
  if (lost && lost !== 'p') return `They have just taken your ${PIECE_NAMES[lost]}.`;
  if (game.isInCheck) return 'They have just given you check.';
  return silent >= LONG_SILENCE ? `You have said nothing for ${silent} moves.` : '';
}
