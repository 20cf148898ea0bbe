import type { Character } from '../character';

export type Skin = Character['skin'];

/** The side of every skin, in pixels. */
export const SKIN_SIDE = 64;

/** A skin that was chosen, and is not stored yet. */
export interface PickedSkin {
  pngBase64: string;
  sha256: string;
}

export interface SkinToApply {
  characterId: string;
  pngBase64: string;
  source: 'upload' | 'username';
  mojangUsername?: string | null;
  /** Left out or null, the name in the game stays; an empty text clears it. */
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

/** `skin` is what she wears afterwards; null where she couldn't be read. */
export interface SkinResult {
  outcome: SkinOutcome;
  skin: Skin | null;
}
