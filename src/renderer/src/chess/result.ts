import type { ChessEnd, ChessResult, Colour } from '#shared/chess/state';
import { type Message, msg } from '#shared/i18n/message';
import type { Translate } from '../i18n/lang';

const DETAILS: Readonly<Record<ChessEnd, Message>> = {
  checkmate: msg('Checkmate.'),
  stalemate: msg('Stalemate. No legal moves left.'),
  'draw-agreed': msg('You both agreed to a draw.'),
  'draw-material': msg('Not enough pieces left to checkmate.'),
  'draw-repetition': msg('The same position repeated three times.'),
  'draw-fifty': msg('Fifty moves without a capture or pawn move.'),
  resign: msg('You resigned. {name} takes the game.'),
  forfeit: msg('{name} forfeited the game.'),
  abandoned: msg('This game ended without a result.'),
};

/** Returns the texts for the result of a game against `name`. */
export function resultCopy(
  t: Translate,
  { winner, reason }: ChessResult,
  player: Colour,
  name: string,
) {
  const won = winner === player ? t('You won') : t('{name} won', { name });
  const title = reason === 'abandoned' ? t('Game closed') : winner ? won : t('Draw');
  return { title, detail: t(DETAILS[reason], { name }) };
}
