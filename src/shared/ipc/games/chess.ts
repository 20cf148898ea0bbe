import { type ById, push, request } from '../entry';

export const chess = {
  start: request<
    (characterId: string, opts?: { playerColor?: 'w' | 'b' | 'random' } | null) => unknown
  >().pack((characterId, opts) => ({ characterId, playerColor: opts?.playerColor })),
  getState: request<ById<unknown>>(),
  move: request<(characterId: string, uci: string) => unknown>().record('characterId', 'uci'),
  resign: request<ById<unknown>>(),
  offerDraw: request<ById<unknown>>(),
  respondDraw: request<(characterId: string, accept: boolean) => unknown>().record(
    'characterId',
    'accept',
  ),
  rematch: request<ById<unknown>>(),
  end: request<ById<void>>(),
  ackReveal: request<(characterId: string, uci: string) => unknown>().record('characterId', 'uci'),
  state: push(),
  download: push(),
};
