import type { BackseatGameInfo, GameResolution, GameSelection } from '../../backseat/games';
import type { BackseatEndReason, BackseatStartTrigger } from '../../backseat/reasons';
import type {
  AudioFormat,
  BackseatLine,
  BackseatSource,
  BackseatStart,
  BackseatState,
  BackseatTick,
  LineHeard,
  TickResult,
} from '../../backseat/session';
import { ask, type ById, push, request } from '../entry';

export const backseat = {
  /** Without pictures it is quicker. */
  sources: request<(opts?: { thumbnails?: boolean }) => BackseatSource[]>(),
  /** From now on `capture` lets a page see this source, and no other. */
  start: request<
    (
      characterId: string,
      sourceId: string,
      sourceName: string,
      mode: BackseatStart['mode'],
      game?: GameSelection | null | '',
      trigger?: BackseatStartTrigger | null | '',
    ) => BackseatState
  >().pack(
    (characterId, sourceId, sourceName, mode, game, trigger): BackseatStart => ({
      characterId,
      sourceId,
      sourceName,
      mode,
      ...(game && { game }),
      ...(trigger && { trigger }),
    }),
  ),
  /** The page's next `getDisplayMedia` sees this source, which a live share has named. */
  capture: request<(sourceId: string) => void>(),
  getState: request<ById<BackseatState | null>>(),
  /** Waits for what came of the first look and of the user's words; other looks go on alone. */
  tick: request<(tick: BackseatTick) => TickResult | undefined>(),
  setPaused: request<(characterId: string, paused: boolean) => void>().record(
    'characterId',
    'paused',
  ),
  /** Answers `clipRequest`. */
  saveClip: request<
    (characterId: string, requestId: string, webmBase64: string | null) => void
  >().record('characterId', 'requestId', 'webmBase64'),
  revealClip: request<(path: string) => void>(),
  end: request<(characterId: string, reason?: BackseatEndReason) => void>(),
  /** The sound that the computer plays comes as `pcm`; null where it can't be heard. */
  audioStart: ask<AudioFormat | null>(),
  audioStop: ask<void>(),
  /** What the source shows now, by its title. */
  shareLabel: request<(sourceId: string) => string | null>(),
  /** The user talks over her. */
  interrupt: request<ById<void>>(),
  lineHeard: request<(heard: LineHeard) => void>(),
  gameResolve: request<(gameId: string, input: string) => GameResolution>().record(
    'gameId',
    'input',
  ),
  gamePopular: request<(gameId: string) => BackseatGameInfo[]>(),
  gameDetails: request<(gameId: string, universeId: number) => BackseatGameInfo | null>().record(
    'gameId',
    'universeId',
  ),
  pcm: push<Uint8Array>(),
  state: push<BackseatState>(),
  line: push<{ characterId: string } & BackseatLine>(),
  clipRequest: push<{ characterId: string; requestId: string }>(),
};
