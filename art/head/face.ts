/*
 * Derives the colours of a skin from one tone and draws the bare parts of a head with them, each
 * as a string that the caller joins to others. The contour of the face depends on a Build:
 * outlineOf sends each point of OUTLINE through mould, and the finished contour then limits the
 * blush in drawCheeks. Nose, ear and freckles keep fixed coordinates, so a build does not move
 * them.
 */
import { lightness, mix, shadeOf, times } from '../kit/colour';
import { closed, ellipse, type Point, points, ribbon } from '../kit/curve';
import { fill, group, inside, shape, soft, strokes } from '../kit/paint';

/** The shape of the lower half of a face, compared to Juk's, which is 1. All skulls are alike. */
export interface Build {
  /**
   * Widens most at y 34, three tenths of the way to the chin, and has no effect below about y 79.
   */
  cheeks: number;
  /**
   * Widens most near y 75. At the chin, 15% of its effect is left, so jaw and chin add up there.
   */
  jaw: number;
  /**
   * Starts to act at about y 68 and grows to its full effect at y 113.
   */
  chin: number;
  length: number;
}

export interface Skin {
  tone: string;
  /** The colour of the blush. */
  blush: string;
  line: string;
  shade: string;
}

export const skinOf = (tone: string): Skin => ({
  tone,
  blush: mix(tone, '#F0584E', 0.42),
  // Lines on dark skin must be darker still.
  line: times(tone, lightness(tone) < 0.42 ? [0.6, 0.5, 0.5] : [0.82, 0.62, 0.58]),
  shade: mix(shadeOf(tone), times(tone, [0.92, 0.76, 0.74]), 0.7),
});

/** The middle of the face. The head is turned slightly to the left. */
const MIDDLE = -14;
/**
 * The y of the lowest points of OUTLINE. If those move, this must follow, as mould measures its
 * progress down the face against it.
 */
const CHIN = 113;

const OUTLINE = points(
  '-88,-50 -94,0 -92,34 -82,66 -54,97 -26,113 -4,113 34,99 70,70 91,30 96,-24 92,-80 60,-122 5,-138 -48,-126 -80,-92',
);

/** Moves a point of Juk's face to its place in a face of another build. */
export function mould<T extends { x: number; y: number }>(build: Build, point: T): T {
  // From here up, the point is returned as it is, so a build cannot disturb the fit of hair on the
  // skull.
  if (point.y <= 0) return point;
  const down = Math.min(point.y / CHIN, 1);
  // A tent that is 1 at the given middle and falls to 0 at a distance of 0.4. With jaw 1.2, length
  // 1.1 and the rest 1, the point 70,70 has down 0.62 and at(0.66) 0.90, so wide is 1.18 and the
  // point goes to about 85,74.
  const at = (middle: number) => Math.max(0, 1 - Math.abs(down - middle) / 0.4);
  const wide =
    1 +
    (build.cheeks - 1) * at(0.3) +
    (build.jaw - 1) * at(0.66) +
    (build.chin - 1) * Math.max(0, (down - 0.6) / 0.4);
  return {
    ...point,
    x: MIDDLE + (point.x - MIDDLE) * wide,
    y: point.y * (1 + (build.length - 1) * down),
  };
}

export const outlineOf = (build: Build): string =>
  closed(OUTLINE.map((point): Point => mould(build, point)));

export function drawNeck({ tone, shade }: Skin, wide = 1): string {
  // Scales sideways about x 12, the neck's own axis. With wide 1.2, x 52 becomes 60. The shadow
  // under the chin keeps its size.
  const neck = closed(
    points('-26,70! -22,112 -25,142 -40,190! 68,190! 52,142 47,112 52,60!').map((point) => ({
      ...point,
      x: 12 + (point.x - 12) * wide,
    })),
  );
  const underChin = closed('-70,60 -44,116 4,136 50,118 80,60');
  return shape(neck, tone, { line: 3, round: 0, on: fill(underChin, shade) });
}

export function drawEar({ tone, shade, line }: Skin): string {
  const ear = closed('92,4 104,-5 116,3 119,22 111,41 99,47 89,36 87,18');
  return (
    shape(ear, tone, { round: 7, shade }) + strokes(line, '98,12,2 108,13,3.4 109,22,3 105,31,1.4')
  );
}

/** Draws the cheeks. Strong blushing covers a larger area, and finally adds streaks. */
export function drawCheeks({ tone, blush }: Skin, outline: string, strength: number): string {
  // The part of the strength above 1, which enlarges and reddens the blush. Strength 1.8 gives
  // 0.8: the left cheek grows from 17 by 12 to about 22 by 17, opacity is capped at 1, and streaks
  // appear because 0.8 exceeds 0.5. They stay outside the group, so its opacity does not fade
  // them.
  const more = Math.max(strength - 1, 0);
  const colour = mix(blush, '#F0483E', 0.45 * more);
  const cheek = (x: number, y: number, width: number) =>
    fill(ellipse(x, y, width * (1 + 0.4 * more), 12 * (1 + 0.5 * more)), colour, soft('wide'));
  const streaks = (x: number, y: number) =>
    strokes(
      mix(tone, '#D8323A', 0.62),
      ...[-11, 0, 11].map((i) => `${x + i + 3},${y - 7},1.4 ${x + i - 3},${y + 7},3.4`),
    );
  const drawn = cheek(-64, 60, 17) + cheek(57, 59, 21);
  return inside(
    outline,
    group(drawn, '', `opacity="${Math.min(0.75 * strength, 1)}"`) +
      (more > 0.5 ? streaks(-64, 58) + streaks(58, 57) : ''),
  );
}

export const drawFreckles = ({ line }: Skin) =>
  ['-77,52', '-66,59', '-57,50', '45,49', '57,55', '68,47']
    .map((spot) => points(spot)[0] as Point)
    .map(({ x, y }) => fill(ellipse(x, y, 2.3), line))
    .join('');

/**
 * Each nose is a list of ribbons with points "x,y,width". drawNose joins them into one path, so a
 * nose may consist of several strokes.
 */
const NOSES = {
  hook: ['-27,37,1 -36,46,3.4 -34,53,4 -24,54,2'],
  dot: ['-33,50,2 -28,53,4 -23,51,2'],
  button: ['-36,47,1.4 -34,54,3.6 -26,55,3 -21,50,1'],
  long: ['-22,14,1 -29,32,2 -37,48,3.6 -34,55,4 -23,55,1.6'],
  broad: ['-41,46,1.6 -41,53,3.2 -35,55,3 -29,57,3 -21,55,3 -15,50,3 -18,45,1.2'],
  pointed: ['-25,32,1 -40,49,3.2 -37,54,3.4 -25,53,1.4'],
  bent: ['-21,10,1.2 -30,22,3 -33,36,3 -39,48,3.4 -33,55,4 -22,54,1.8'],
} as const;
export type Nose = keyof typeof NOSES;

export const drawNose = ({ line }: Skin, nose: Nose) =>
  fill(NOSES[nose].map(ribbon).join(''), line);

/**
 * The ellipse reaches down to y 118, past the chin of the unmoulded outline at 113, so headLayers
 * cuts the muzzle to the face.
 */
export const drawMuzzle = (colour: string) =>
  shape(ellipse(-16, 78, 50, 40), colour, { line: 0, round: 9 }) +
  shape(closed('-52,42 -32,36 -10,42 -16,56 -31,64 -47,56'), '#3A2A2C', { line: 0, round: 5 }) +
  strokes('#3A2A2C', '-31,62,3 -30,74,2');
