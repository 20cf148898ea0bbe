import type { Hair } from './appearance';
import { type Colour, lit, mix } from './colour';
import type { Spot } from './sheet';

// Every material varies a little from pixel to pixel, so that it doesn't look flat.

/** Returns a number from 0 to 1 that is always the same for the same place. */
export function grain(x: number, y: number, z: number, kind: number): number {
  let mixed = Math.imul(x + 1, 374761393) ^ Math.imul(y + 1, 668265263);
  mixed ^= Math.imul(z + 1, 1274126177) ^ Math.imul(kind + 1, 974634777);
  mixed = Math.imul(mixed ^ (mixed >>> 13), 1274126177);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 2 ** 32;
}

/** Colours cloth: it has folds, and is darker further down and at the sides. */
export const cloth = (colour: Colour, { face, x, y, z }: Spot) => {
  const fold = grain(x, Math.floor(y / 2), z, 3) - 0.5;
  const side = face === 'right' || face === 'left' ? -0.025 : 0;
  return lit(colour, 0.035 * fold + side + 0.03 - 0.006 * y);
};

/** Colours skin, lighter or darker by `by`. */
export const bare = (skin: Colour, { x, y, z }: Spot, by = 0) =>
  lit(skin, by + 0.012 * (grain(x, y, z, 5) - 0.5));

/** Colours wound or knitted cloth, with a visible thread. */
export const woven = (colour: Colour, { x, y, z }: Spot) =>
  lit(colour, ((x + z) % 2 ? 0.018 : -0.018) - 0.008 * y);

/** Colours hair by its distance from the crown. */
export function strand(hair: Hair, { face, x, y, z }: Spot): Colour {
  const along = face === 'top' ? 0 : y;
  const lock = hair.curly ? grain(x, y, z, 1) : grain(face === 'top' ? x : x + 3 * z, 0, z, 1);
  const shine = face === 'top' ? 0.02 : along === 1 || along === 2 ? 0.045 : 0;
  const end = along / Math.max(hair.reach, 6);
  const colour = hair.tips
    ? mix(hair.colour, hair.tips, Math.min(Math.max(end * 2 - 0.9, 0), 1))
    : hair.colour;
  return lit(colour, (hair.curly ? 0.1 : 0.07) * (lock - 0.5) + shine - 0.07 * end);
}
