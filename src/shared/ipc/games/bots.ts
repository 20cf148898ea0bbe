import type { GameId } from '../../games/names';
import { ask, type ById, push, request } from '../entry';

/** What a companion's body in a game is up to. */
export interface BotStatus {
  kind: 'idle' | 'connecting' | 'online' | 'error';
  characterId: string;
  game: GameId;
  /** An error that doesn't end the session. */
  transient?: boolean;
}

/** What a game's dashboard may tell the companion to be. */
export type GameMode = 'reactive' | 'proactive';

export const bot = {
  summon: request<(characterId: string, game?: GameId | null) => void>()
    .as('summon')
    .pack((characterId, game) => ({ characterId, game: game ?? 'minecraft' })),
  /** Without an id, every companion stops. */
  stop: request<(characterId?: string) => void>().as('stop'),
  getStatuses: ask<BotStatus[]>().as('getBotStatuses'),
  status: push<BotStatus>().as('onStatus'),
  logBatch: push().as('onLog'),
  action: push(),
};

export const world = {
  get: ask().as('getWorldStates'),
  checkNow: request<(game: GameId) => unknown>(),
  state: push(),
};

export const gamedash = {
  get: request<ById<unknown>>().as('gameDashboardGet'),
  setWatching: request<(characterId: string, watching: boolean) => void>()
    .as('gameDashboardSetWatching')
    .record('characterId', 'watching'),
  setPaused: request<(characterId: string, paused: boolean) => boolean>()
    .as('gameSetPaused')
    .record('characterId', 'paused'),
  setMode: request<(characterId: string, mode: GameMode) => boolean>()
    .as('gameSetMode')
    .record('characterId', 'mode'),
  snapshot: push().as('onGameDashboardSnapshot'),
};

export const game = {
  packState: request<(game: GameId) => unknown>().record('game'),
  packEnsure: request<(game: GameId) => unknown>().record('game'),
  packProgress: push(),
};

export const vision = {
  capability: push<{ visionCapable: boolean }>(),
};
