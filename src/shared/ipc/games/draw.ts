import { type ById, push, request } from '../entry';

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
