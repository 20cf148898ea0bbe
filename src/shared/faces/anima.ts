/** Why a face pack is requested from the service. */
export const ANIMA_TRIGGERS = [
  'move_in_sheet',
  'editor',
  'host_start',
  'host_restore',
  'portrait_changed',
] as const;
export type AnimaTrigger = (typeof ANIMA_TRIGGERS)[number];

/** What a view may show of a companion. */
export const ANIMA_SHOWN_KINDS = [
  'live2d',
  'rig',
  'facepack',
  'cutout',
  'portrait',
  'placeholder',
] as const;
export type AnimaShownKind = (typeof ANIMA_SHOWN_KINDS)[number];

export const isAnimaShownKind = (value: unknown): value is AnimaShownKind =>
  ANIMA_SHOWN_KINDS.some((kind) => kind === value);

export const ANIMA_PACK_ID_RE = /^an-[0-9a-f]{32}$/;

export const isAnimaPackId = (id: unknown): id is string =>
  typeof id === 'string' && ANIMA_PACK_ID_RE.test(id);

/** Returns the id of a pack, which comes from its archive's SHA-256. */
export const animaPackId = (packSha256: string) => `an-${packSha256.slice(0, 32)}`;

/** The steps of preparing a companion's face pack. */
export type AnimaStage =
  | 'checking'
  | 'requesting'
  | 'queued'
  | 'running'
  | 'downloading'
  | 'ready'
  | 'unavailable'
  | 'offline'
  | 'failed';

export type AnimaFailure =
  'error' | 'network' | 'auth' | 'http' | 'timeout' | 'bake_failed' | 'install';

export interface AnimaStatus {
  characterId: string;
  /** "ready" as soon as there is a face, even while a new one is prepared. */
  state: 'idle' | 'preparing' | 'ready';
  stage?: AnimaStage;
  /** Why the stage is "failed". */
  failure?: AnimaFailure;
}

/** The companion's figure, cut out of her portrait. */
export interface AnimaCutout {
  sha256: string;
  png: Uint8Array;
}
