import type { Character } from '../character';

export type Skin = Character['skin'];

/** The width and height of every skin, in pixels. */
export const SKIN_SIDE = 64;

/** A chosen skin that isn't saved yet. */
export interface PickedSkin {
  pngBase64: string;
  sha256: string;
}

export interface SkinToApply {
  characterId: string;
  pngBase64: string;
  source: 'upload' | 'username';
  mojangUsername?: string | null;
  /**
   * The name in the game. It stays the same if missing or `null`, and is cleared by an empty text.
   */
  username?: string | null;
}

export type SkinOutcome =
  | 'generated'
  | 'failed'
  | 'daily_limit'
  | 'not_signed_in'
  | 'not_allowed'
  | 'no_portrait'
  | 'skipped';

/** `skin` is the companion's skin afterwards; `null` if it couldn't be read. */
export interface SkinResult {
  outcome: SkinOutcome;
  skin: Skin | null;
}
