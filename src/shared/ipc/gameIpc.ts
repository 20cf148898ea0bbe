import { ask, type ById, push, request } from './entry';

/** The games that a companion can be summoned into. */
export const GAME_IDS = ['minecraft', 'stardew', 'dontstarve'] as const;
export type GameId = (typeof GAME_IDS)[number];

export const isGameId = (value: unknown): value is GameId => GAME_IDS.some((id) => id === value);

/** What a game's dashboard may tell the companion to be. */
export type GameMode = 'reactive' | 'proactive';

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

export const stardew = {
  installState: ask(),
  install: ask(),
  launch: ask(),
  chooseFolder: ask(),
  gameRunning: ask(),
  installProgress: push(),
};
