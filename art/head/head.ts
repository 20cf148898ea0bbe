import { lightness, mix, times } from '../kit/colour';
import { cast, group, inside, shape } from '../kit/paint';
import { AROUND_MOUTH, BEARDS, type Beard, OVER_LIP } from './beard';
import type { Expression } from './expressions';
import {
  BEAST_EARS,
  type BeastEars,
  drawYears,
  GLASSES,
  type Glasses,
  TOUCHES,
  type Touch,
} from './extras';
import { type Brows, drawBrows, drawEyes, type Eyes } from './eyes';
import {
  type Build,
  drawCheeks,
  drawEar,
  drawFreckles,
  drawMuzzle,
  drawNose,
  type Nose,
  outlineOf,
  skinOf,
} from './face';
import { hairOf } from './hair/hairdo';
import { HAIRDOS, type HairdoName } from './hair/hairdos';
import { drawFolds, type Lips, MOUTHS, type Mouth } from './mouths';

export interface Head {
  skin: string;
  age: number;
  build: Build;
  eyes: Eyes;
  brows: Brows;
  nose: Nose;
  lips?: Partial<Lips>;
  freckles?: boolean;
  hair: {
    colour: string;
    worn: HairdoName;
    accent?: string;
    /** The colour of a cloth that covers the hair. */
    cloth?: string;
  };
  beard?: Beard;
  glasses?: { kind: Glasses; frame: string };
  touch?: Touch;
  ears?: BeastEars;
  /** The colour of an animal's muzzle, which replaces the nose and the human ears. */
  muzzle?: string;
  /** A drawing of an object behind the ear. */
  tucked?: string;
}

/** Draws a head in layers, from back to front. Separates what a mood changes from the rest. */
export function headLayers(head: Head, expression: Expression) {
  const { gaze, frown, mouth, blush = 1 } = expression;
  const skin = skinOf(head.skin);
  const { colour, cloth = colour, accent } = head.hair;
  const hair = hairOf(cloth, accent);
  const worn = HAIRDOS[head.hair.worn];
  const outline = outlineOf(head.build);
  // On dark skin, the mouth must be nearly as dark as the brows.
  const ink = lightness(skin.tone) < 0.42 ? 0.45 : 1;
  const lips: Lips = { line: times(head.skin, [0.68 * ink, 0.35 * ink, 0.36 * ink]), ...head.lips };
  const hairInFront = worn.front(hair);
  const ear = head.muzzle ? '' : drawEar(skin) + TOUCHES[head.touch ?? 'none'](skin);
  const beard = BEARDS[head.beard ?? 'none'](hairOf(colour), head.build);
  const overLip = OVER_LIP.includes(head.beard ?? 'none');
  const bearded = AROUND_MOUTH.includes(head.beard ?? 'none');
  return {
    behind: worn.behind?.(hair) ?? '',
    face: shape(outline, skin.tone, { shade: skin.shade, round: 8 }),
    cheeks: drawCheeks(skin, outline, blush),
    nose: [
      head.freckles ? drawFreckles(skin) : '',
      drawYears(skin, head.age),
      overLip ? '' : beard,
      head.muzzle ? inside(outline, drawMuzzle(head.muzzle)) : drawNose(skin, head.nose),
    ].join(''),
    mouth:
      (bearded ? lipsIn(mouth, mix(skin.tone, skin.blush, 0.4)) : drawFolds(mouth, skin.line)) +
      MOUTHS[mouth](lips),
    moustache: overLip ? beard : '',
    eyes: drawEyes(head.eyes, gaze),
    hair: [
      inside(outline, cast(hairInFront)),
      worn.ear ? '' : ear,
      GLASSES[head.glasses?.kind ?? 'none'](head.glasses?.frame ?? ''),
      hairInFront,
      head.tucked ?? '',
      worn.ear === 'free' ? ear : '',
    ].join(''),
    brows: drawBrows(head.brows, frown),
    top: BEAST_EARS[head.ears ?? 'none'](hair) + (worn.over?.(hair) ?? ''),
  };
}

/** Draws skin around a mouth that a thick beard would hide. */
const lipsIn = (mouth: Mouth, colour: string) =>
  group(
    MOUTHS[mouth]({ line: colour }),
    '',
    `stroke="${colour}" stroke-width="12" stroke-linejoin="round"`,
  );

/** Draws a head in two parts: behind the neck and clothes, and in front of them. */
export function drawHead(head: Head, expression: Expression) {
  const { behind, ...front } = headLayers(head, expression);
  return { behind, front: Object.values(front).join('') };
}
