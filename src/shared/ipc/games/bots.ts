import type { GameId } from '../../games/names';
import { ask, type ById, push, request, send } from '../entry';

/** What a companion's body in a game is up to. */
export interface BotStatus {
  kind: 'idle' | 'connecting' | 'online' | 'error';
  characterId: string;
  game: GameId;
  /** Of a summon that is under way; absent while she connects again. */
  stage?: 'starting' | 'joining';
  startedAtMs?: number;
  uptimeMs?: number;
  /** The code of an error. */
  error?: string;
  message?: string;
  /** An error that doesn't end the session. */
  transient?: boolean;
  /** She had been in the world. */
  midSession?: boolean;
  /** What the user has told her to be, which lasts as long as the session. */
  paused?: boolean;
  mode?: GameMode;
  /** Why a session ended. */
  endReason?: string;
  kickCode?: string;
}

/** What is known of the user's world in a game. Each game adds what its panels show. */
export interface WorldState {
  game: GameId;
  /** "open" for a world that companions can join. */
  kind: 'open' | 'closed' | 'unavailable' | (string & {});
  label?: string | null;
  [key: string]: unknown;
}

/** A game's support files, an optional download. */
export type GamePackState =
  | { kind: 'missing' }
  | { kind: 'downloading'; received: number; total: number }
  | { kind: 'ready'; root: string }
  | { kind: 'error'; error: 'GAME_PACK_DOWNLOAD_FAILED'; message: string };

/** What she does in the game just now; without a name, nothing. */
export interface BotAction {
  characterId: string;
  name: string | null;
  args?: unknown;
  ts: number;
}

export interface LogEntry {
  /** An ISO time. */
  timestamp: string;
  tag: string | null;
  message: string;
  level: 'info' | 'warn' | 'error';
}

export interface LogBatch {
  entries: LogEntry[];
  /** So many were lost since the last batch. */
  dropped?: number;
}

/** What a game's panel shows of a companion in it. */
export interface GameSnapshot {
  characterId: string;
  game: GameId;
  ts: number;
  activity: string;
  actionName: string | null;
  [key: string]: unknown;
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
  logBatch: push<LogBatch>().as('onLog'),
  action: push<BotAction>(),
};

export const world = {
  get: ask<Partial<Record<GameId, WorldState>>>().as('getWorldStates'),
  checkNow: request<(game: GameId) => WorldState>(),
  /** The page shows a world, or no longer does: meanwhile it is looked for all the time. */
  follow: send<(game: GameId, isShown: boolean) => void>(),
  state: push<WorldState>(),
};

export const gamedash = {
  get: request<ById<GameSnapshot | null>>().as('gameDashboardGet'),
  setWatching: request<(characterId: string, watching: boolean) => void>()
    .as('gameDashboardSetWatching')
    .record('characterId', 'watching'),
  setPaused: request<(characterId: string, paused: boolean) => boolean>()
    .as('gameSetPaused')
    .record('characterId', 'paused'),
  setMode: request<(characterId: string, mode: GameMode) => boolean>()
    .as('gameSetMode')
    .record('characterId', 'mode'),
  snapshot: push<GameSnapshot>().as('onGameDashboardSnapshot'),
};

export const game = {
  packState: request<(game: GameId) => GamePackState>().record('game'),
  packEnsure: request<(game: GameId) => GamePackState>().record('game'),
  packProgress: push<{ game: GameId; state: GamePackState }>(),
};

export const vision = {
  capability: push<{ visionCapable: boolean }>(),
};
