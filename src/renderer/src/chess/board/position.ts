import type { ChessState, Colour } from '#shared/chess/state';
import type { Arrow } from './BoardView';
import type { BoardLook } from './boardStore';
import { fenAfter } from './rules';
import { other } from './squares';

/** The user's move, shown before the game has it. */
export interface Sent {
  uci: string;
  fen: string;
  /** The game and the position in which it was made: in any other it is history. */
  on: string;
}

export interface Position {
  near: Colour;
  fen: string;
  lastMove: Arrow | null;
  canMove: boolean;
}

export const placeInGame = ({ gameId, fen }: ChessState): string => `${gameId} ${fen}`;

const endsOf = (uci: string): Arrow => ({ from: uci.slice(0, 2), to: uci.slice(2, 4) });

/** What a board shows of a game: the past, a move that is just being made, or the present. */
export function positionOf(
  game: ChessState,
  { isTurned, viewed }: Pick<BoardLook, 'isTurned' | 'viewed'>,
  reveal: string | undefined,
  sent: Sent | null,
): Position {
  const { playerColor, history, status, turn, aiThinking } = game;
  const made = sent?.on === placeInGame(game) ? sent : null;
  const past = viewed === null ? undefined : history[viewed];
  const uci = past?.uci ?? made?.uci ?? reveal ?? history.at(-1)?.uci;
  const isTheirTurn = status === 'active' && turn === playerColor && !aiThinking;
  return {
    near: isTurned ? other(playerColor) : playerColor,
    fen: past?.fen ?? made?.fen ?? (reveal ? fenAfter(game.fen, reveal) : game.fen),
    lastMove: uci ? endsOf(uci) : null,
    canMove: isTheirTurn && viewed === null && !made && !reveal,
  };
}
