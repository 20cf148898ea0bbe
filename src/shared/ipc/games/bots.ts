import type { GameId } from '../../games/names';
import { ask, type ById, push, request, send } from '../entry';

export interface BotStatus {
  kind: 'idle' | 'connecting' | 'online' | 'error';
  characterId: string;
  game: GameId;
  /** The stage of a summon. Missing while the companion reconnects. */
  stage?: 'starting' | 'joining';
  startedAtMs?: number;
  uptimeMs?: number;
  /** The error's code. */
  error?: string;
  message?: string;
  /** Whether the session continues despite the error. */
  transient?: boolean;
  /** Whether the companion had already joined the world. */
  midSession?: boolean;
  /** Whether the user has paused the companion in this session. */
  paused?: boolean;
  mode?: GameMode;
  endReason?: string;
  kickCode?: string;
}

/** The state of the user's world in a game. Each game adds its own fields. */
export interface WorldState {
  game: GameId;
  /** "open" if companions can join it. */
  kind: 'open' | 'closed' | 'unavailable' | (string & {});
  label?: string | null;
  [key: string]: unknown;
}

/** The state of a game's support files, which are downloaded when needed. */
export type GamePackState =
  | { kind: 'missing' }
  | { kind: 'downloading'; received: number; total: number }
  | { kind: 'ready'; root: string }
  | { kind: 'error'; error: 'GAME_PACK_DOWNLOAD_FAILED'; message: string };

/** What a companion is doing in the game. Without a name, she does nothing. */
export interface BotAction {
  characterId: string;
  name: string | null;
  args?: unknown;
  ts: number;
}

export interface LogEntry {
  /** In ISO format. */
  timestamp: string;
  tag: string | null;
  message: string;
  level: 'info' | 'warn' | 'error';
}

export interface LogBatch {
  entries: LogEntry[];
  /** How many entries were lost since the last batch. */
  dropped?: number;
}

/** What a game's dashboard shows of a companion. */
export interface GameSnapshot {
  characterId: string;
  game: GameId;
  ts: number;
  activity: string;
  actionName: string | null;
  [key: string]: unknown;
}

/** How active the companion should be, chosen in the dashboard. */
export type GameMode = 'reactive' | 'proactive';

export const bot = {
  summon: request<(characterId: string, game?: GameId | null) => void>()
    .as('summon')
    .pack((characterId, game) => ({ characterId, game: game ?? 'minecraft' })),
  /** Stops every companion if the id is missing. */
  stop: request<(characterId?: string) => void>().as('stop'),
  /** The user has interrupted the companion on a call. */
  interrupt: request<ById<void>>().as('interruptInGame'),
  getStatuses: ask<BotStatus[]>().as('getBotStatuses'),
  status: push<BotStatus>().as('onStatus'),
  logBatch: push<LogBatch>().as('onLog'),
  action: push<BotAction>(),
};

export const world = {
  get: ask<Partial<Record<GameId, WorldState>>>().as('getWorldStates'),
  checkNow: request<(game: GameId) => WorldState>(),
  /** Reports whether the page shows a world. The program then searches for it continuously. */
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
