export const AVATAR_ZIP_MAX_BYTES = 64 * 1024 * 1024;
export const AVATAR_ENTRY_MAX_BYTES = 64 * 1024 * 1024;
export const AVATAR_EXTRACTED_MAX_BYTES = 256 * 1024 * 1024;
export const AVATAR_MAX_ENTRIES = 512;

/** The avatar of the hosted library that a stored one is a copy of. */
export interface AvatarLibraryLink {
  avatarId: string;
  rev: string;
}

/** What is known of the model that a companion was given. Paths are relative to its folder. */
export interface AvatarManifest {
  version: 2;
  /** A Live2D model has none. */
  kind?: 'rig';
  name: string;
  entry: string;
  importedAt: string;
  bytes: number;
  expressions: { name: string; file: string }[];
  /** The expression that shows each emotion. */
  emotions: Record<string, string>;
  /** The expressions that are worn all the time. */
  accessories?: Record<string, true>;
  library?: AvatarLibraryLink;
}

export interface AvatarModelFile {
  path: string;
  bytes: Uint8Array;
}

/** A picture of a layered figure, or the two of an eye or a mouth. Paths are relative to "rig.json". */
export interface RigLayer {
  id: string;
  /** The order in which layers are drawn. */
  z: number;
  src?: string;
  states?: { open: string; closed: string };
  /** Where the two pictures lie: left, top, right and bottom. */
  box?: [number, number, number, number];
  /** "head" goes wherever the head does. */
  group?: string;
  /** How far any other layer goes along with the head. */
  sway?: number;
  /** Has the layer swing after the head: how stiff its spring is, and how soon it rests. */
  physics?: { k: number; c: number };
}

export interface RigSpec {
  canvas: [number, number];
  layers: RigLayer[];
  version?: number;
  name?: string;
}
