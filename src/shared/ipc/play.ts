import { ask, type ById, push, request } from './entry';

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

type Stroke = { id: string; points: { x: number; y: number }[] };

export const draw = {
  open: request<ById<unknown>>(),
  start: request<(characterId: string, rounds: number) => unknown>().record(
    'characterId',
    'rounds',
  ),
  newGame: request<ById<unknown>>(),
  pickWord: request<(characterId: string, word: string) => unknown>().record('characterId', 'word'),
  getState: request<ById<unknown>>(),
  stroke: request<(characterId: string, stroke: Stroke) => void>().record('characterId', 'stroke'),
  erase: request<(characterId: string, strokeId: string) => void>().record(
    'characterId',
    'strokeId',
  ),
  chat: request<(characterId: string, text: string) => void>().record('characterId', 'text'),
  /** Answers `snapshotRequest`. */
  snapshot: request<(requestId: string, dataUrl: string) => void>().record('requestId', 'dataUrl'),
  saveGallery: request<(characterId: string, pngDataUrl: string) => unknown>().record(
    'characterId',
    'pngDataUrl',
  ),
  end: request<ById<void>>(),
  state: push(),
  aiStroke: push(),
  snapshotRequest: push(),
};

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
