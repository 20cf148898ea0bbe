/** Something near her; "#3" is what the mod calls it for a while. */
export interface Near {
  x: number;
  y: number;
  dist: number;
  handle?: string;
  name?: string;
  kind?: string;
}

/** What our mod in the game sees with her eyes. */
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
  >;
  host: {
    name: string;
    seeds: number;
    holding: string | null;
    menu: string | null;
    inEvent: boolean;
  };
  follow: string | null;
  followHold: string | null;
  sleeping: boolean;
  inventory: { slot: number; name: string; count: number; kind: string }[];
  held: string | null;
  tiles: Record<'forage' | 'trees' | 'rocks' | 'chests' | 'machines' | 'ladders', Near[]> & {
    counts: Record<'emptySoil', number>;
  };
  entities: (Near & { health?: number })[];
  warps: (Near & { to: string })[];
  player: Near & { name: string; location: string; sameLocation: boolean };
  /** Whether somebody plays there beside the host. Until the game restarts, an older mod doesn't say. */
  hasGuests?: boolean;
}

/** What our mod tells, by its type. */
export type Told =
  | { t: 'result'; id: string; ok: boolean; detail: string; error?: string; obs?: Observation }
  | { t: 'obs'; obs: Observation }
  | { t: 'save'; save: { loaded: boolean } }
  | { t: 'despawned'; reason: string }
  | { t: 'chat'; from: string; text: string; isHost: boolean }
  | { t: 'damaged'; attacker: string; health: number; maxHealth: number }
  | { t: 'survival'; kind: 'retreat' | 'ate' | 'bedtime'; attacker?: string; detail?: string }
  | { t: 'death'; cause: string; location: string }
  | { t: 'day_started'; day: number; season: string; weather: string }
  | { t: 'night_soon' };
