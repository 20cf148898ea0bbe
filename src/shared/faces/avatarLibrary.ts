/** The largest picture that the hosted library accepts. */
export const LIBRARY_IMAGE_MAX_BYTES = 10 * 1024 * 1024;

export const AVATAR_KINDS = ['portrait', 'live2d', 'rig', 'facepack'] as const;
export type AvatarKind = (typeof AVATAR_KINDS)[number];

/** An avatar of a companion in the hosted library. */
export interface LibraryAvatar {
  id: string;
  kind: AvatarKind;
  /** "card" is the companion's main picture. */
  source: 'card' | 'upload';
  name?: string;
  sha256?: string;
  /** Changes with the content. */
  rev: string;
  bytes: number;
  mime: string;
  is_public: boolean;
  is_default: boolean;
  shareable: boolean;
  sort_order: number;
  moderation: 'pending' | 'clean' | 'flagged' | 'needs_review';
  /** A temporary link to the file. */
  url?: string;
  expires_in?: number;
  created_at: string;
}

export interface AvatarList {
  character_id: string;
  is_owner: boolean;
  character_public: boolean;
  /** The avatar that the owner has chosen for everybody; `null` if there is none. */
  default_id: string | null;
  avatars: LibraryAvatar[];
  limits?: { max_per_character: number; max_image_bytes?: number; max_zip_bytes?: number };
}

/** A companion's library as the user sees it. */
export interface LibraryView {
  /** "none" if the companion isn't in the cloud, "failed" if the library couldn't be loaded. */
  state: 'ready' | 'none' | 'failed';
  list?: AvatarList;
  /** The user's own choice. */
  pick_id: string | null;
  /** The avatar that is shown to the user. */
  effective_id: string | null;
}

export type LibraryResult = { ok: true; view: LibraryView } | { ok: false; error: string };

/** Returns the avatars that everybody may see. */
export const publicAvatars = ({ avatars }: AvatarList): LibraryAvatar[] =>
  avatars.filter(({ is_public, moderation }) => is_public && moderation !== 'flagged');

/** Returns the avatar to show: the user's choice, or the owner's. */
export const effectiveAvatar = (
  list: AvatarList | null | undefined,
  pickId: string | null | undefined,
): LibraryAvatar | undefined =>
  list?.avatars.find(({ id }) => id === pickId) ??
  list?.avatars.find(({ id }) => id === list.default_id);
