export const ROOM_PRESET_IDS = ['cozy', 'gamer', 'forest'] as const;
export type RoomPresetId = (typeof ROOM_PRESET_IDS)[number];

export const ROOM_TIMES = ['day', 'dusk', 'night'] as const;
export type RoomTime = (typeof ROOM_TIMES)[number];

export const SLOT_IDS = [
  'view',
  'shell',
  'curtains',
  'bed',
  'shelf',
  'chair',
  'lamp',
  'rug',
  'campfire',
  'lights',
  'tree',
] as const;
export type SlotId = (typeof SLOT_IDS)[number];

/** The editor's panels for slots. */
export const ROOM_EDITOR_GROUPS = ['room', 'fabrics', 'furniture'] as const;

/** The steps of the first setup, in order. */
export const ROOM_SETUP_STEPS = ['room', 'colours', 'furniture', 'extras'] as const;
export type RoomSetupStep = (typeof ROOM_SETUP_STEPS)[number];

export const PARTICLE_KINDS = ['rain', 'snow', 'petals', 'fireflies', 'embers', 'dust'] as const;
export type ParticleKind = (typeof PARTICLE_KINDS)[number];

export const PLACEMENTS = ['floor', 'wall', 'surface'] as const;
export type Placement = (typeof PLACEMENTS)[number];

/** An empty picture. */
export const BLANK_FRAME = '_shared/blank.webp';

export const isOneOf = <T>(known: readonly T[], value: unknown): value is T =>
  known.includes(value as T);

export const isRoomPresetId = (value: unknown) => isOneOf(ROOM_PRESET_IDS, value);
