import type {
  DrawAiStroke,
  DrawGameState,
  DrawSnapshotRequest,
  DrawStroke,
} from '../../draw/state';
import { type ById, push, request } from '../entry';

export const draw = {
  open: request<ById<DrawGameState>>(),
  start: request<(characterId: string, rounds: number) => DrawGameState>().record(
    'characterId',
    'rounds',
  ),
  newGame: request<ById<DrawGameState>>(),
  pickWord: request<(characterId: string, word: string) => DrawGameState | null>().record(
    'characterId',
    'word',
  ),
  getState: request<ById<DrawGameState | null>>(),
  stroke: request<(characterId: string, stroke: DrawStroke) => void>().record(
    'characterId',
    'stroke',
  ),
  erase: request<(characterId: string, strokeId: string) => void>().record(
    'characterId',
    'strokeId',
  ),
  chat: request<(characterId: string, text: string) => void>().record('characterId', 'text'),
  /** Answers `snapshotRequest`. */
  snapshot: request<(requestId: string, dataUrl: string) => void>().record('requestId', 'dataUrl'),
  /** Returns the picture's path. */
  saveGallery: request<(characterId: string, pngDataUrl: string) => string>().record(
    'characterId',
    'pngDataUrl',
  ),
  end: request<ById<void>>(),
  state: push<DrawGameState>(),
  aiStroke: push<DrawAiStroke>(),
  snapshotRequest: push<DrawSnapshotRequest>(),
};
