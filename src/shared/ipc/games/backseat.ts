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
  /** Leave out the thumbnails to make it faster. */
  sources: request<(opts?: { thumbnails?: boolean }) => BackseatSource[]>(),
  /** Starts a share. From then on, `capture` accepts only this source. */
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
  /** Makes the page's next `getDisplayMedia` return this source of a running share. */
  capture: request<(sourceId: string) => void>(),
  getState: request<ById<BackseatState | null>>(),
  /** Waits for the result only of the first look and of the user's words. */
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
  /** Starts sending the computer's sound as `pcm`. Returns `null` if it can't be recorded. */
  audioStart: ask<AudioFormat | null>(),
  audioStop: ask<void>(),
  /** Returns the current title of the source. */
  shareLabel: request<(sourceId: string) => string | null>(),
  /** The user has interrupted the companion. */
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
