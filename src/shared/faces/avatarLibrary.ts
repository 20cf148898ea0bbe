/** The largest picture that the hosted library is asked to take. */
export const LIBRARY_IMAGE_MAX_BYTES = 10 * 1024 * 1024;

export const AVATAR_KINDS = ['portrait', 'live2d', 'rig', 'facepack'] as const;
export type AvatarKind = (typeof AVATAR_KINDS)[number];

/** One of the avatars that the hosted service keeps of a companion. */
export interface LibraryAvatar {
  id: string;
  kind: AvatarKind;
  /** "card" is the picture by which everybody knows the companion. */
  source: 'card' | 'upload';
  name?: string;
  sha256?: string;
  /** Another one for each other content. */
  rev: string;
  bytes: number;
  mime: string;
  is_public: boolean;
  is_default: boolean;
  shareable: boolean;
  sort_order: number;
  moderation: 'pending' | 'clean' | 'flagged' | 'needs_review';
  /** Where the file is, for a while. */
  url?: string;
  expires_in?: number;
  created_at: string;
}

export interface AvatarList {
  character_id: string;
  is_owner: boolean;
  character_public: boolean;
  /** The one that the owner wants to be seen; null where there is none at all. */
  default_id: string | null;
  avatars: LibraryAvatar[];
  limits?: { max_per_character: number; max_image_bytes?: number; max_zip_bytes?: number };
}

/** How a companion's library looks to the user. */
export interface LibraryView {
  /** "none" for a companion that isn't in the cloud, "failed" while nobody can tell. */
  state: 'ready' | 'none' | 'failed';
  list?: AvatarList;
  /** What the user chose for themselves. */
  pick_id: string | null;
  /** What plays for the user. */
  effective_id: string | null;
}

export type LibraryResult = { ok: true; view: LibraryView } | { ok: false; error: string };

/** Everybody who may meet the companion can see these. */
export const publicAvatars = ({ avatars }: AvatarList): LibraryAvatar[] =>
  avatars.filter(({ is_public, moderation }) => is_public && moderation !== 'flagged');

/** What plays: the user's own choice, else the owner's. */
export const effectiveAvatar = (
  list: AvatarList | null | undefined,
  pickId: string | null | undefined,
): LibraryAvatar | undefined =>
  list?.avatars.find(({ id }) => id === pickId) ??
  list?.avatars.find(({ id }) => id === list.default_id);
