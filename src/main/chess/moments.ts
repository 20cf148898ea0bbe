import { Chess, type Move, type PieceSymbol } from 'chess.js';
import { gainOf, worthOf } from 'tbx-1';
import type { Ply } from '#shared/chess/state';
import { PIECE_NAMES } from './boardInWords';
import type { ChessGame } from './game';

const LONG_SILENCE = 6;
/** In hundredths of a pawn: more than a rook for a bishop brings, less than a knight for a pawn. */
const MUCH = 200;

/**
 * What a friend says a word about before they move; empty where silence is as good. `silent`: how many
 * moves she has made without one.
 */
export function momentOf(game: ChessGame, favourite: string | undefined, silent: number): string {
  const last = game.history.at(-1);
  if (!last || game.history.length < 2) return 'The game has just begun.';
  if (last.san.includes('=')) return 'They have just made a new piece of a pawn.';
  const wish = favourite ? new Chess(game.fen).move(favourite) : undefined;
  const { lost, balance } = weighExchange(game, wish);
  const isBad = balance <= -MUCH;
  if (lost === 'q' && !isBad) return 'The queens are leaving the board.';
  if (isBad && (lost === 'q' || lost === 'r')) {
    return `They have just taken your ${PIECE_NAMES[lost]}.`;
  }
  const prey = balance >= MUCH ? wish?.captured : undefined;
  const isGift = prey && wish?.to === squareOf(last);
  const chance = isGift
    ? `They are giving you their ${PIECE_NAMES[prey]} for ${lost ? `a ${PIECE_NAMES[lost]}` : 'nothing'}.`
    : prey === 'q'
      ? 'You see a way to take their queen.'
      : prey === 'r'
        ? 'You see a way to take one of their rooks.'
        : '';
  // If she has just spoken, only a queen is worth another word.
  if (prey === 'q' || (chance && silent >= 2)) return chance;
  if (silent < 2) return '';
  if (isBad && lost) return `They have just taken your ${PIECE_NAMES[lost]}.`;
  // Late in a game there is check after check.
  if (game.isInCheck && silent > LONG_SILENCE / 2) return 'They have just given you check.';
  return silent >= LONG_SILENCE ? `You have said nothing for ${silent} moves.` : '';
}

const isCapture = (ply: Ply | undefined) => ply?.san.includes('x') === true;
const squareOf = (ply: Ply | undefined) => ply?.uci.slice(2, 4);

/** What they have just taken, and what the whole exchange brings her if she plays her favourite. */
function weighExchange(
  { fen, history, taken, turn }: ChessGame,
  wish: Move | undefined,
): { lost: PieceSymbol | undefined; balance: number } {
  // She doesn't see what a bad capture costs her.
  const gain = wish?.captured ? Math.max(0, gainOf(fen, wish.lan)) : 0;
  const [earlier, before, last] = [history.at(-3), history.at(-2), history.at(-1)];
  const lost = isCapture(last) ? taken[turn === 'w' ? 'b' : 'w'].at(-1) : undefined;
  if (!lost) return { lost, balance: gain };
  // A capture of hers that answered one of theirs belongs to the exchange before.
  const hasAnswered = isCapture(earlier) && squareOf(earlier) === squareOf(before);
  const won = isCapture(before) && !hasAnswered ? taken[turn].at(-1) : undefined;
  return { lost, balance: gain + (won ? worthOf(won) : 0) - worthOf(lost) };
}
