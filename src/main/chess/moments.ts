import { Chess } from 'chess.js';
import { PIECE_NAMES } from './boardInWords';
import type { ChessGame } from './game';

const LONG_SILENCE = 6;

/**
 * What a friend says a word about before they move; empty where silence is as good. `silent`: how many
 * moves she has made without one.
 */
export function momentOf(game: ChessGame, favourite: string | undefined, silent: number): string {
  if (game.history.length < 2) return 'The game has just begun.';
  const [before, last] = game.history.slice(-2);
  if (last?.san.includes('=')) return 'They have just made a new piece of a pawn.';
  const theirs = game.turn === 'w' ? 'b' : 'w';
  const lost = last?.san.includes('x') ? game.taken[theirs].at(-1) : undefined;
  const wish = favourite ? new Chess(game.fen).move(favourite) : undefined;
  const hasTraded = before?.san.includes('x') && game.taken[game.turn].at(-1) === lost;
  if (lost && (hasTraded || (wish?.captured && wish.to === last?.uci.slice(2, 4)))) {
    return lost === 'q' ? 'The queens are leaving the board.' : '';
  }
  if (lost === 'q' || lost === 'r') return `They have just taken your ${PIECE_NAMES[lost]}.`;
  const prey = wish?.captured;
  if (prey === 'q') return 'You see a way to take their queen.';
  // Whoever has just spoken needs no second word for less.
  if (silent < 2) return '';
  if (prey === 'r') return 'You see a way to take one of their rooks.';
  if (lost && lost !== 'p') return `They have just taken your ${PIECE_NAMES[lost]}.`;
  // Late in a game there is check after check.
  if (game.isInCheck && silent > LONG_SILENCE / 2) return 'They have just given you check.';
  return silent >= LONG_SILENCE ? `You have said nothing for ${silent} moves.` : '';
}
