/*
 * Draws hands as SVG around the wrist at 0,0, so that the caller can move and turn them to the end
 * of an arm. Later parts cover earlier ones, so the order within each hand matters.
 */
import { skinOf } from '../head/face';
import { closed, ribbon } from '../kit/curve';
import { fill, shape, strokes } from '../kit/paint';

/**
 * The numbers come in threes: x, y and the width of the finger there.
 */
const finger = (skin: string, line: string) => shape(ribbon(line), skin, { line: 3, round: 0 });
const fingers = (skin: string, ...lines: string[]) =>
  lines.map((line) => finger(skin, line)).join('');

/** Hands, drawn with the fingers up from the wrist. */
export const HANDS = {
  /** Closed around an object. */
  fist: (skin) =>
    shape(closed('-16,6 -19,-16 -14,-38 2,-46 17,-38 20,-14 16,6'), skin, { line: 3, round: 5 }) +
    fingers(
      skin,
      '10,-8,11 -8,-5,12 -17,-7,11',
      '11,-20,12 -9,-17,13 -20,-19,12',
      '11,-33,12 -9,-30,13 -20,-32,12',
      '17,-18,12 9,-38,13 -4,-45,11',
    ) +
    fill(closed('7,-20 18,-26 18,-4 8,-4'), skin),
  /** Flat on an object, with the back of the hand to the viewer. */
  holding: (skin) =>
    fingers(
      skin,
      '18,0,13 19,-24,13 17,-46,11',
      '6,0,14 7,-28,13 5,-52,11',
      '-6,0,14 -6,-28,13 -8,-49,11',
      '-17,0,12 -18,-20,12 -20,-37,10',
    ) + fill(closed('-20,8 -19,-9 20,-9 22,8'), skin),
  // The palm comes after the fingers and has no outline, so it joins their lower ends without a
  // seam.
  open: (skin) =>
    fingers(
      skin,
      '-10,-30,13 -22,-52,13 -27,-68,9',
      '-3,-34,14 -6,-62,13 -7,-82,9',
      '6,-33,13 12,-60,13 15,-78,9',
      '13,-26,12 25,-46,12 33,-60,9',
      '-14,-12,14 -32,-24,13 -42,-36,9',
    ) +
    shape(closed('-17,6 -22,-16 -16,-36 2,-42 18,-34 21,-12 16,6'), skin, { line: 0, round: 5 }) +
    strokes(skinOf(skin).line, '-10,-14,1 2,-19,3 12,-14,1'),
} satisfies Record<string, (skin: string) => string>;
/**
 * Taken from the keys, so a new drawing above can be used in poses at once.
 */
export type Hand = keyof typeof HANDS;
