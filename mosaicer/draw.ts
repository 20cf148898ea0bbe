/*
 * Turns a description of a person into a painted sheet. One sheet is created and handed in turn to
 * the painters of head, torso, arms and legs, which add to it and return nothing. Each painter
 * here gives `sheet.paint` a callback that chooses the colour of one spot from its face and
 * position, so the order of the tests inside a callback decides which garment wins. The body layer
 * holds skin and close-fitting clothes, while long hair and skirts also use the layer over it.
 */
import type { Appearance } from './appearance';
import { fromRgb, lit, mix } from './colour';
import { drawHead } from './head';
import { bare, cloth, grain, strand } from './materials';
import { Sheet, type SkinVariant } from './sheet';

/** Paints a person onto the sheet that Minecraft wraps around the body. */
export function drawSkin(appearance: Appearance, variant: SkinVariant): Sheet {
  // The variant goes in only here. The painters below aren't told it, so their rules must suit
  // both arm widths.
  const sheet = new Sheet(variant);
  drawHead(sheet, appearance);
  drawBody(sheet, appearance);
  drawArms(sheet, appearance);
  drawLegs(sheet, appearance);
  return sheet;
}

/**
 * Paints the shirt with the top of the trousers, then hair that falls below the neck. Without a
 * second colour, the shirt's own colour, darkened by 0.12, takes that role.
 */
function drawBody(sheet: Sheet, { clothes, skin, trousers, hair }: Appearance): void {
  const { colour, second = lit(colour, -0.12), front = ['..ssss..', '...dd...'] } = clothes;
  // The default pattern covers only a missing `front`. An empty list gets past it, and this
  // fallback then gives plain cloth.
  const last = front.at(-1) ?? '........';
  sheet.paint('torso', 'body', (spot) => {
    const { face, x, y } = spot;
    if (face === 'bottom') return cloth(trousers, spot);
    // The lowest row belongs to the trousers on every face that reaches it, so the pattern shows
    // no further down than row 10.
    if (y === 11) return cloth(lit(trousers, -0.06), spot);
    // With the default pattern, row 0 is the open neck, row 1 has two shaded pixels in the middle,
    // and rows 2 to 10 find no entry and repeat row 1.
    const row = front[y] ?? last;
    // A row that is mostly the second colour, such as a collar or a stripe, goes all around.
    const around = face !== 'top' && row.split('2').length > 5 ? '2' : '.';
    // Only the front reads single letters, so skin and shading never reach the sides or the back.
    // Splitting gives one piece more than there are "2"s, so a row needs at least five of them to
    // go around: "..2222.." gives five pieces and stays in front, ".222222." gives seven and
    // becomes a full ring.
    const letter = face === 'front' ? row[x] : around;
    if (letter === 's') return bare(skin, spot, -0.03);
    if (letter === '2') return cloth(second, spot);
    if (letter === 'd') return cloth(lit(colour, -0.07), spot);
    // Any other letter ends up here too, as does a missing one when a row has fewer than eight.
    return cloth(colour, spot);
  });
  if (!hair || hair.reach <= 8) return;
  // `reach` counts from the crown and the head takes up the first 8 rows, so a reach of 12 leaves
  // 4 rows on the torso.
  const reach = hair.reach - 8;
  sheet.paint('torso', 'over', (spot) => {
    const { face, x, y, z } = spot;
    // Holding y at 0 gives a whole column the same input, so the choice falls per column and the
    // ends look uneven without holes. With 4 rows left, a column gets a limit of 4 or 3.
    const ragged = reach - (grain(x, 0, z, 9) > 0.5 ? 1 : 0);
    // Two locks hang at the outer edges of the chest and stop after row 5, however long the hair
    // is.
    const isFront = face === 'front' && (x === 0 || x === 7) && y < Math.min(ragged - 1, 6);
    // The sides end one row above the limit, and column z = 1 stays free of hair at any length.
    const isSide = (face === 'right' || face === 'left') && y < ragged - 1 && z !== 1;
    // The two outer columns end a row earlier, which rounds the corners. At a limit of 4, the
    // middle columns fill rows 0 to 3 and the outer ones rows 0 to 2.
    const isBack = face === 'back' && y < ragged - (x === 0 || x === 7 ? 1 : 0);
    if (!isFront && !isSide && !isBack) return undefined;
    // Adding 8 turns the row back into a distance from the crown, the scale that `hair.reach`
    // uses. Without it, `strand` would be told that the hair starts anew at the shoulders.
    return strand(hair, { ...spot, y: y + 8 });
  });
}

/**
 * Paints sleeves and bare arms by row and face alone, never by x, so the same rules fit wide and
 * narrow arms.
 */
function drawArms(sheet: Sheet, { clothes, skin }: Appearance): void {
  const { colour, sleeve = 9 } = clothes;
  for (const arm of ['rightArm', 'leftArm'] as const) {
    sheet.paint(arm, 'body', (spot) => {
      const { y, face } = spot;
      // The top face is exempt, so the shoulder stays cloth even when `sleeve` is 0. The first
      // bare row gets the strongest shade, as if under the cuff, and lower rows darken slowly:
      // with a sleeve of 9, rows 9, 10 and 11 get -0.05, -0.04 and -0.044.
      if (face !== 'top' && y >= sleeve) return bare(skin, spot, y === sleeve ? -0.05 : -0.004 * y);
      // The last row of the sleeve is a darker cuff. A sleeve of 0 has none, because no row is -1.
      if (y === sleeve - 1) return cloth(lit(colour, -0.07), spot);
      return cloth(colour, spot);
    });
  }
}

const SOLE = fromRgb(62, 54, 56);

/**
 * Works from the ground up: sole, shoe, sock, then leg. The first test that matches wins, so the
 * shoe and sock rows must be settled before the skirt test, which would otherwise turn every row
 * from 4 down into bare skin.
 */
function drawLegs(sheet: Sheet, { trousers, shoes, socks, skirt, skin }: Appearance): void {
  for (const leg of ['rightLeg', 'leftLeg'] as const) {
    sheet.paint(leg, 'body', (spot) => {
      const { y, face } = spot;
      if (face === 'bottom') return SOLE;
      // Halfway between the sole and a darkened shoe, so the shoe's lower edge keeps a hint of its
      // colour.
      if (y === 11) return mix(SOLE, lit(shoes, -0.15), 0.5);
      if (y >= 9) return cloth(lit(shoes, y === 9 ? 0.03 : 0), spot);
      // Without socks, row 8 falls through to bare skin under a skirt, or to the trousers.
      if (y === 8 && socks) return cloth(socks, spot);
      // Under a skirt, only rows 0 to 3 of this layer are cloth. The outer layer below goes one
      // row further, so the hem hangs over bare skin.
      if (skirt && y >= 4) return bare(skin, spot, -0.02);
      const inner = (leg === 'rightLeg') === spot.x > 2 ? -0.02 : 0;
      return cloth(lit(skirt ?? trousers, inner), spot);
    });
    if (!skirt) continue;
    sheet.paint(leg, 'over', (spot) => {
      const { x, y, z, face } = spot;
      // The legs meet at the right leg's left face and the left leg's right face, so the skirt is
      // left out there.
      const isInside = face === (leg === 'rightLeg' ? 'left' : 'right');
      if (y > 4 || face === 'bottom' || face === 'top' || isInside) return undefined;
      // Row 4 is the darker hem. Above it, the shade alternates with x + z and ignores y, which
      // gives upright pleats: at z = 0, column 2 is darkened by 0.015 and column 3 lightened by as
      // much.
      return cloth(lit(skirt, y === 4 ? -0.06 : (x + z) % 2 ? 0.015 : -0.015), spot);
    });
  }
}
