import type { Appearance } from './appearance';
import { type Colour, fromRgb, lit, mix } from './colour';
import { grain, strand, woven } from './materials';
import type { Sheet, Spot } from './sheet';

const WHITE = fromRgb(250, 248, 246);
const LIPS = fromRgb(176, 70, 66);
const BLUSH = fromRgb(238, 120, 110);
const NIGHT = fromRgb(34, 24, 38);

export function drawHead(sheet: Sheet, appearance: Appearance): void {
  sheet.paint('head', 'body', (spot) => headAt(appearance, spot));
  sheet.paint('head', 'over', (spot) => overHead(appearance, spot));
}

function headAt(appearance: Appearance, spot: Spot): Colour {
  const { hair, hat } = appearance;
  const feature = spot.face === 'front' ? featureAt(appearance, spot) : undefined;
  if (hat && isUnderHat(hat, spot)) return woven(hat.colour, spot);
  if (hair && isHair(hair, spot)) return strand(hair, spot);
  return feature ?? beardAt(appearance, spot) ?? complexion(appearance, spot);
}

/** Returns whether a hat covers this pixel. A scarf leaves only the face free. */
function isUnderHat({ wrapped }: NonNullable<Appearance['hat']>, { face, x, y }: Spot): boolean {
  if (face === 'top' || y < 3) return true;
  if (!wrapped) return false;
  return face !== 'front' || x === 0 || x === 7 || y === 7;
}

/** Returns the skin colour, which is darker under the hair and at the chin. */
function complexion({ skin, hair }: Appearance, { face, x, y, z }: Spot): Colour {
  const under = face === 'front' && hair && y === hair.fringe[x] ? -0.045 : 0;
  const chin = y === 7 ? -0.03 : 0;
  const side = face === 'front' ? 0 : -0.025;
  return lit(skin, under + chin + side + 0.01 * (grain(x, y, z, 5) - 0.5));
}

/** Returns whether the hair covers this pixel of the head. */
function isHair(
  { reach, fringe }: NonNullable<Appearance['hair']>,
  { face, x, y, z }: Spot,
): boolean {
  const isBaldOnTop = fringe[3] === 0 && fringe[4] === 0;
  if (isBaldOnTop && (face === 'top' || y < 2)) return false;
  if (face === 'top') return true;
  if (face === 'bottom') return z > 4 && reach > 7;
  if (face === 'front') return y < (fringe[x] ?? 0);
  if (face === 'back') return y < Math.min(reach, 8);
  // Short hair leaves the ears free.
  if (reach <= 7)
    return y < (z < 2 ? Math.max(fringe[x] ?? 0, 3) : z < 4 ? 4 : Math.min(reach, z > 5 ? 7 : 6));
  return z > 0 || y < Math.max(fringe[x] ?? 0, 5);
}

function featureAt(appearance: Appearance, { x, y }: Spot): Colour | undefined {
  const { skin, eyes, brows = appearance.hair?.colour ?? NIGHT, lips } = appearance;
  const fromOutside = Math.min(x, 7 - x);
  const isEye = fromOutside === 1 || fromOutside === 2;
  if (y === 3 && isEye) return mix(skin, lit(brows, -0.1), fromOutside === 2 ? 0.55 : 0.8);
  if (y === 4 && isEye) return fromOutside === 1 ? WHITE : mix(eyes, NIGHT, 0.72);
  if (y === 5 && isEye) return fromOutside === 1 ? lit(WHITE, -0.07) : lit(eyes, 0.04);
  if (appearance.muzzle && y >= 5 && fromOutside === 3) return y === 5 ? NIGHT : appearance.muzzle;
  if (appearance.cheeks && y === 6 && fromOutside === 1)
    return mix(skin, BLUSH, 0.38 * skin[0] ** 2);
  if (y === 6 && fromOutside === 3) return mix(skin, lips ?? LIPS, lips ? 0.85 : 0.6);
  return undefined;
}

function beardAt({ beard, skin }: Appearance, { face, x, y, z }: Spot): Colour | undefined {
  if (!beard) return undefined;
  const isFull = beard.kind !== 'moustache';
  const isCheek = face === 'front' && (y === 7 || y === 6 || (y === 5 && (x === 0 || x === 7)));
  const isJaw = (face === 'right' || face === 'left') && z < 3 && y >= 5 + z;
  const isLip = face === 'front' && y === 5 && x > 1 && x < 6;
  const covers = isFull ? isCheek || isJaw || face === 'bottom' : false;
  if (!covers && !(isLip && beard.kind !== 'stubble')) return undefined;
  const tone = lit(beard.colour, 0.06 * (grain(x, y, z, 2) - 0.5));
  return beard.kind === 'stubble' ? mix(skin, tone, 0.3) : tone;
}

/** Returns the outer layer: the thickness of the hair, and a hat, glasses or animal ears. */
function overHead(appearance: Appearance, spot: Spot): Colour | undefined {
  const { hair, hat, glasses, ears } = appearance;
  const { face, x, y, z } = spot;
  const ear = ears && earAt(ears, spot);
  if (ear) return ear;
  if (hat && isUnderHat(hat, spot)) {
    const isBand = !hat.wrapped && y === 2 && face !== 'top';
    return woven(isBand ? (hat.band ?? lit(hat.colour, -0.06)) : hat.colour, spot);
  }
  const frame = glasses && glassesAt(glasses, spot);
  if (frame) return frame;
  if (!hair || !isHair(hair, spot) || face === 'bottom') return undefined;
  // The lower edge of the hair is uneven.
  const isEnd = !isHair(hair, { ...spot, y: y + 1 }) || y === 7;
  if (face !== 'top' && isEnd && grain(x, y, z, 7) > 0.55) return undefined;
  return lit(strand(hair, spot), 0.015);
}

/** Animal ears are on the crown, and on the front as far as there is room. */
function earAt(
  { colour, inside }: NonNullable<Appearance['ears']>,
  { face, x, z, y }: Spot,
): Colour | undefined {
  const fromOutside = Math.min(x, 7 - x);
  if (face === 'top' && fromOutside < 3 && z < 3) {
    return fromOutside === 1 && z === 0 ? inside : lit(colour, fromOutside === 1 ? 0.02 : -0.06);
  }
  if (face === 'front' && y < 2 && fromOutside < 3) {
    if (fromOutside === 1) return y === 0 ? inside : lit(inside, -0.04);
    return y === 0 || fromOutside === 0 ? lit(colour, -0.08) : undefined;
  }
  return (face === 'right' || face === 'left') && y < 2 && z < 2 ? lit(colour, -0.06) : undefined;
}

function glassesAt(frame: Colour, { face, x, y, z }: Spot): Colour | undefined {
  if (face === 'right' || face === 'left') return y === 4 && z < 5 ? lit(frame, -0.04) : undefined;
  if (face !== 'front') return undefined;
  const fromOutside = Math.min(x, 7 - x);
  const isRim = y === 3 && (fromOutside === 1 || fromOutside === 2);
  const isSide = y === 4 && fromOutside === 0;
  const isBridge = y === 4 && fromOutside === 3;
  return isRim || isSide || isBridge ? frame : undefined;
}
