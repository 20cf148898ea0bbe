import { skinFromAtlas } from './atlas';
import { drawSkin } from './draw';
import { Picture } from './picture';
import { readAppearance } from './read';
import type { SkinVariant } from './sheet';

export type { Appearance, Clothes, Hair } from './appearance';
export { atlasOf } from './atlas';
export { type Colour, fromHex } from './colour';
export { drawSkin } from './draw';
export type { Sheet, SkinVariant } from './sheet';

export type SkinSource =
  /** Paints a skin from the picture alone. */
  | { branch: 'fallback'; variant: SkinVariant }
  /** Uses an atlas that shows the person from all sides. */
  | { branch: 'panel'; atlas: Uint8Array; variant: SkinVariant };

export interface MadeSkin {
  /** Whether the atlas was usable. Always true without an atlas. */
  valid: boolean;
  /** A PNG of 64 × 64 pixels. */
  skin: Buffer;
}

/** Makes a Minecraft skin of the person in a picture. */
export async function characterToSkin(picture: Uint8Array, source: SkinSource): Promise<MadeSkin> {
  const { variant } = source;
  const mapped = source.branch === 'panel' ? await skinFromAtlas(source.atlas, variant) : null;
  const sheet = mapped ?? drawSkin(readAppearance(await Picture.from(picture)), variant);
  return { valid: source.branch === 'fallback' || mapped !== null, skin: await sheet.toPng() };
}
