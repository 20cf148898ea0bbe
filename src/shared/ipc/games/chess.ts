import type { ChessDownload, ChessMoveResult, ChessState, Colour } from '../../chess/state';
import { type ById, push, request } from '../entry';

export const chess = {
  start: request<
    (characterId: string, opts?: { playerColor?: Colour | 'random' } | null) => ChessState
  >().pack((characterId, opts) => ({ characterId, playerColor: opts?.playerColor })),
  getState: request<ById<ChessState | null>>(),
  move: request<(characterId: string, uci: string) => ChessMoveResult>().record(
    'characterId',
    'uci',
  ),
  resign: request<ById<ChessState>>(),
  offerDraw: request<ById<ChessState>>(),
  respondDraw: request<(characterId: string, accept: boolean) => ChessState>().record(
    'characterId',
    'accept',
  ),
  rematch: request<ById<ChessState>>(),
  end: request<ById<void>>(),
  /** Reports that the board has shown the companion's move. */
  ackReveal: request<(characterId: string, uci: string) => ChessState>().record(
    'characterId',
    'uci',
  ),
  state: push<ChessState>(),
  download: push<ChessDownload>(),
};
