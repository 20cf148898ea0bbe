export type StardewStore = 'steam' | 'gog' | 'xbox' | 'unknown';

/** Older ones can't take the mod. */
export const STARDEW_MIN_GAME_VERSION = '1.6.14';

/** The game on this computer, its mod loader, and our mod in it. */
export interface StardewInstallState {
  gamePath: string | null;
  /** Every folder that was looked into. */
  candidates: string[];
  store: StardewStore;
  /** The user has chosen the folder. */
  manual: boolean;
  gameVersion: string | null;
  /** Null where nobody can tell. */
  versionOk: boolean | null;
  smapiInstalled: boolean;
  /** Its files are there, but what starts it is gone, as virus scanners leave it. */
  smapiRemoved?: boolean;
  smapiVersion: string | null;
  /** It is there, but can't take the mod. */
  smapiTooOld?: boolean;
  modInstalled: boolean;
  modVersion: string | null;
  modConfig: { port: number; hasToken: boolean } | null;
  platform: 'win32' | 'darwin' | 'linux';
  ready: boolean;
}

export type StardewInstallProgress =
  | { stage: 'detecting' | 'smapi-installing' | 'mod-placing' | 'config-writing' }
  | { stage: 'smapi-downloading'; pct: number; bytes?: number; total?: number }
  | { stage: 'done'; state: StardewInstallState }
  | { stage: 'failed'; error: string; message: string };

export interface StardewLaunchResult {
  launched: boolean;
  via: 'smapi-exe' | 'launcher' | 'none';
  /** Why it wasn't launched. */
  message?: string;
}

/** Null where nobody can tell. */
export interface StardewGameRunning {
  running: boolean | null;
  smapi: boolean | null;
}

export type StardewChooseFolderResult =
  | { ok: true; state: StardewInstallState }
  | { ok: false; reason: 'cancelled' | 'legacy' | 'not_game' };
