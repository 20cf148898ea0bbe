import { SKIN_SIDE } from '#shared/minecraft/skin';
import { parsePngIhdr } from '../../../companions/portraitCheck';
import { loadSharp } from '../../../companions/portraits/sharp';

const OLD_HEIGHT = SKIN_SIDE / 2;
/** The right limbs, and the places of the left ones. */
const LIMBS = [
  { from: [0, 16], to: [16, 48] },
  { from: [40, 16], to: [32, 48] },
] as const;

/**
 * Converts a skin to the current layout. Old ones have half the height, and only one arm and leg.
 */
export async function normalize64x64(png: Buffer): Promise<Buffer> {
  const { width, height } = parsePngIhdr(png);
  if (width === SKIN_SIDE && height === SKIN_SIDE) return png;
  if (width !== SKIN_SIDE || height !== OLD_HEIGHT) {
    throw new Error(
      `normalize64x64: unsupported dimensions ${width}×${height}; expected 64×64 or 64×32`,
    );
  }
  const sharp = await loadSharp();
  if (!sharp) throw new Error('normalize64x64: image processing is unavailable');
  const oldPixels = await sharp(png)
    .toColourspace('srgb')
    .ensureAlpha()
    .raw({ depth: 'uchar' })
    .toBuffer();
  const pixels = Buffer.alloc(4 * SKIN_SIDE * SKIN_SIDE);
  oldPixels.copy(pixels);
  removeSolidHat(pixels);
  for (const { from, to } of LIMBS) {
    for (let y = 0; y < 16; y++) {
      for (let x = 0; x < 16; x++) {
        const at = 4 * ((from[1] + y) * SKIN_SIDE + from[0] + x);
        const mirrored = 4 * ((to[1] + y) * SKIN_SIDE + to[0] + mirroredColumn(x, y));
        oldPixels.copy(pixels, mirrored, at, at + 4);
      }
    }
  }
  return sharp(pixels, { raw: { width: SKIN_SIDE, height: SKIN_SIDE, channels: 4 } })
    .png()
    .toBuffer();
}

/** Removes a hat layer without transparent pixels, as the game does: it is only background. */
function removeSolidHat(pixels: Buffer): void {
  const rows = Array.from({ length: 16 }, (_, y) =>
    pixels.subarray(4 * (y * SKIN_SIDE + SKIN_SIDE / 2), 4 * (y + 1) * SKIN_SIDE),
  );
  const isSolid = rows.every((row) => row.every((value, i) => i % 4 < 3 || value > 127));
  if (isSolid) for (const row of rows) row.fill(0);
}

/**
 * Returns the column of a pixel on the other limb.
 * Each side is mirrored, and the outer and inner sides, first and third, change places. The top
 * rows hold the two ends of the limb, which keep their places.
 */
function mirroredColumn(x: number, y: number): number {
  const side = Math.floor(x / 4);
  const newSide = y >= 4 && side % 2 === 0 ? 2 - side : side;
  return 4 * newSide + 3 - (x % 4);
}
