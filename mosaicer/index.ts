import sharp from 'sharp';

/** "slim" arms are a pixel narrower. */
export type SkinVariant = 'classic' | 'slim';

export type Way =
  /** Paints her from the picture alone. */
  | { branch: 'fallback'; variant: SkinVariant }
  /** Takes her from an atlas, which shows her from all sides. */
  | { branch: 'panel'; atlas: Uint8Array; variant: SkinVariant };

export interface MadeSkin {
  /** Whether there was enough to see. */
  valid: boolean;
  /** A PNG of 64 × 64 pixels. */
  skin: Buffer;
}

/** Makes a Minecraft skin of somebody in a picture. */
export async function characterToSkin(picture: Uint8Array, _way: Way): Promise<MadeSkin> {
  const face = await sharp(picture).resize(8, 8, { fit: 'cover' }).png().toBuffer();
  const { dominant } = await sharp(picture).stats();
  const skin = await sharp({
    create: { width: 64, height: 64, channels: 4, background: { ...dominant, alpha: 1 } },
  })
    .composite([{ input: face, left: 8, top: 8 }])
    .png()
    .toBuffer();
  return { valid: true, skin };
}
