import { characterToSkin, type SkinVariant } from 'mosaicer';
import type { Character } from '#shared/character';
import { isRecord } from '#shared/json';

/** Slim arms are the game's for women. */
export function skinVariantOf({ metadata }: Pick<Character, 'metadata'>): SkinVariant {
  const { lorewright_sheet: sheet } = metadata;
  return isRecord(sheet) && sheet.gender === 'female' ? 'slim' : 'classic';
}

/** A simple skin, painted from a picture alone. */
export async function paintFallbackSkin(picture: Uint8Array, variant: SkinVariant) {
  const { skin } = await characterToSkin(picture, { branch: 'fallback', variant });
  return skin;
}
