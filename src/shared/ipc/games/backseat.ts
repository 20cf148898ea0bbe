import { ask, type ById, push, request } from '../entry';

type GameSelection = { gameId: string; universeId?: number };
type ShareTrigger = 'picker' | 'pending' | 'auto_share' | 'auto_resume';

export const backseat = {
  sources: request(),
  start: request<
    (
      characterId: string,
      sourceId: string,
      sourceName: string,
      mode: 'voice' | 'text',
      game?: GameSelection | null | '',
      trigger?: ShareTrigger | null | '',
    ) => unknown
  >().pack((characterId, sourceId, sourceName, mode, game, trigger) => ({
    characterId,
    sourceId,
    sourceName,
    mode,
    ...(game && { game }),
    ...(trigger && { trigger }),
  })),
  getState: request<ById<unknown>>(),
  tick: request(),
  setPaused: request<(characterId: string, paused: boolean) => unknown>().record(
    'characterId',
    'paused',
  ),
  saveClip: request<
    (characterId: string, requestId: string, webmBase64: string | null) => unknown
  >().record('characterId', 'requestId', 'webmBase64'),
  revealClip: request<(path: string) => void>(),
  end: request<(characterId: string, reason?: string) => unknown>(),
  audioStart: ask(),
  audioStop: ask(),
  shareLabel: request<(sourceId: string) => unknown>(),
  interrupt: request<ById<void>>(),
  lineHeard: request(),
  gameResolve: request<(gameId: string, input: string) => unknown>().record('gameId', 'input'),
  gamePopular: request<(gameId: string) => unknown>(),
  gameDetails: request<(gameId: string, universeId: number) => unknown>().record(
    'gameId',
    'universeId',
  ),
  pcm: push<Uint8Array>(),
  state: push(),
  line: push(),
  clipRequest: push<{ characterId: string; requestId: string }>(),
};
