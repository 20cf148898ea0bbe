import { Chess, type Move, type PieceSymbol } from 'chess.js';
import { gainOf, worthOf } from 'tbx-1';
import type { Ply } from '#shared/chess/state';
import { PIECE_NAMES } from './boardInWords';
import type { ChessGame } from './game';

const LONG_SILENCE = 6;
/** A large gain, in hundredths of a pawn: less than a knight for a pawn. */
const LARGE_GAIN = 200;

/**
 * Returns what is worth a remark before the companion's move, or an empty text.
 * `silentMoves` counts her moves since she last spoke.
 */
export function momentOf(
  game: ChessGame,
  favourite: string | undefined,
  silentMoves: number,
): string {
  const last = game.history.at(-1);
  if (!last || game.history.length < 2) return 'The game has just begun.';
  if (last.san.includes('=')) return 'They have just made a new piece of a pawn.';
  const favouriteMove = favourite ? new Chess(game.fen).move(favourite) : undefined;
  const { lost, balance } = weighExchange(game, favouriteMove);
  const isBad = balance <= -LARGE_GAIN;
  if (lost === 'q' && !isBad) return 'The queens are leaving the board.';
  if (isBad && (lost === 'q' || lost === 'r')) {
    return `They have just taken your ${PIECE_NAMES[lost]}.`;
  }
  const target = balance >= LARGE_GAIN ? favouriteMove?.captured : undefined;
  const isGift = target && favouriteMove?.to === squareOf(last);
  const chance = isGift
    ? `They are giving you their ${PIECE_NAMES[target]} for ${lost ? `a ${PIECE_NAMES[lost]}` : 'nothing'}.`
    : target === 'q'
      ? 'You see a way to take their queen.'
      : target === 'r'
        ? 'You see a way to take one of their rooks.'
        : '';
  // If the companion spoke recently, only a queen is worth another remark.
  if (target === 'q' || (chance && silentMoves >= 2)) return chance;
  if (silentMoves < 2) return '';
  if (isBad && lost) return `They have just taken your ${PIECE_NAMES[lost]}.`;
  // Checks are frequent late in a game, so mention one only after a silence.
  if (game.isInCheck && silentMoves > LONG_SILENCE / 2) return 'They have just given you check.';
  return silentMoves >= LONG_SILENCE ? `You have said nothing for ${silentMoves} moves.` : '';
}

const isCapture = (ply: Ply | undefined) => ply?.san.includes('x') === true;
const squareOf = (ply: Ply | undefined) => ply?.uci.slice(2, 4);

/** Returns which piece the user has just captured, and the companion's balance of the exchange. */
function weighExchange(
  { fen, history, taken, turn }: ChessGame,
  favouriteMove: Move | undefined,
): { lost: PieceSymbol | undefined; balance: number } {
  // Count a bad capture as no loss, because the companion doesn't see that it is bad.
  const gain = favouriteMove?.captured ? Math.max(0, gainOf(fen, favouriteMove.lan)) : 0;
  const [earlier, before, last] = [history.at(-3), history.at(-2), history.at(-1)];
  const lost = isCapture(last) ? taken[turn === 'w' ? 'b' : 'w'].at(-1) : undefined;
  if (!lost) return { lost, balance: gain };
  // If the companion captured back, her capture belongs to the previous exchange.
  const hasAnswered = isCapture(earlier) && squareOf(earlier) === squareOf(before);
  const won = isCapture(before) && !hasAnswered ? taken[turn].at(-1) : undefined;
  return { lost, balance: gain + (won ? worthOf(won) : 0) - worthOf(lost) };
}
