import type { ChessState, Colour } from '#shared/chess/state';
import type { Arrow } from './BoardView';
import type { BoardLook } from './boardStore';
import { fenAfter } from './rules';
import { other } from './squares';

/** The user's move, shown until the game confirms it. */
export interface Sent {
  uci: string;
  fen: string;
  /** The game and position of the move. In any other, the move is outdated. */
  madeIn: string;
}

export interface Position {
  near: Colour;
  fen: string;
  lastMove: Arrow | null;
  canMove: boolean;
}

export const placeInGame = ({ gameId, fen }: ChessState): string => `${gameId} ${fen}`;

const endsOf = (uci: string): Arrow => ({ from: uci.slice(0, 2), to: uci.slice(2, 4) });

/** Returns the position to show: a past one, one with a pending move, or the current one. */
export function positionOf(
  game: ChessState,
  { isTurned, viewed }: Pick<BoardLook, 'isTurned' | 'viewed'>,
  reveal: string | undefined,
  sent: Sent | null,
): Position {
  const { playerColor, history, status, turn, aiThinking } = game;
  const pendingMove = sent?.madeIn === placeInGame(game) ? sent : null;
  const past = viewed === null ? undefined : history[viewed];
  const uci = past?.uci ?? pendingMove?.uci ?? reveal ?? history.at(-1)?.uci;
  const isTheirTurn = status === 'active' && turn === playerColor && !aiThinking;
  return {
    near: isTurned ? other(playerColor) : playerColor,
    fen: past?.fen ?? pendingMove?.fen ?? (reveal ? fenAfter(game.fen, reveal) : game.fen),
    lastMove: uci ? endsOf(uci) : null,
    canMove: isTheirTurn && viewed === null && !pendingMove && !reveal,
  };
}
