/** Something near her. `handle` is the mod's temporary name for it, such as "#3". */
export interface Near {
  x: number;
  y: number;
  dist: number;
  handle?: string;
  name?: string;
  kind?: string;
  /** Whether a machine or a fruit tree has something to take. */
  ready?: boolean;
  /** What is in a machine. */
  holding?: string | null;
}

/** What our mod reports about her and her surroundings. */
export interface Observation {
  location: string;
  locationKind: string;
  x: number;
  y: number;
  stamina: number;
  maxStamina: number;
  health: number;
  maxHealth: number;
  gold: number;
  time: number;
  timeText: string;
  day: number;
  dayOfWeek: string;
  season: string;
  year: number;
  weather: string;
  tomorrow: string;
  isDark: boolean;
  farm: Record<
    'crops' | 'dryCrops' | 'readyCrops' | 'deadCrops' | 'debris' | 'shippingBinItems',
    number
  > & {
    /** How many machines have something to take. Older mods don't count them until the game restarts. */
    readyMachines?: number;
    /** The crops in the greenhouse. Older mods don't count them until the game restarts. */
    indoors?: Record<'crops' | 'dryCrops' | 'readyCrops', number>;
  };
  host: {
    name: string;
    /** The money of the farm. */
    money: number;
    seeds: number;
    holding: string | null;
    menu: string | null;
    inEvent: boolean;
    /** Whether the game pauses because the player uses another window. Older mods don't tell. */
    away?: boolean;
  };
  follow: string | null;
  followHold: string | null;
  sleeping: boolean;
  inventory: { slot: number; name: string; count: number; kind: string }[];
  held: string | null;
  tiles: Record<'forage' | 'trees' | 'rocks' | 'chests' | 'machines' | 'ladders', Near[]> & {
    counts: Record<'emptySoil', number>;
    crops: (Near & { dead: boolean })[];
    /** Fruit trees with fruit. Older mods don't list them until the game restarts. */
    fruit?: Near[];
  };
  entities: (Near & { health?: number })[];
  warps: (Near & { to: string })[];
  player: Near & { name: string; location: string; sameLocation: boolean };
  /** The names of all players but the host. Older mods don't list them until the game restarts. */
  guests?: string[];
}

/** The mod's messages by type. */
export type ModMessage =
  | {
      t: 'result';
      id: string;
      ok: boolean;
      detail: string;
      error?: string;
      obs?: Observation;
      /** How many of the requested number an interrupted command has done. Older mods don't tell. */
      done?: number;
    }
  | { t: 'obs'; obs: Observation }
  | { t: 'save'; save: { loaded: boolean } }
  | { t: 'despawned'; reason: string }
  | { t: 'chat'; from: string; text: string; kind: 'public' | 'private'; isHost: boolean }
  | { t: 'damaged'; attacker: string; health: number; maxHealth: number }
  | { t: 'survival'; kind: 'retreat' | 'ate' | 'bedtime'; attacker?: string; detail?: string }
  | { t: 'death'; cause: string; location: string }
  | { t: 'day_started'; day: number; season: string; weather: string }
  | { t: 'night_soon' };
