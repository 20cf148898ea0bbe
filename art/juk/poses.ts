/*
 * Holds poses as plain data, built by spreading one standing pose and overriding fields. The
 * spread is shallow: a field named again is replaced whole, so a new arm must repeat its hand and
 * what it holds, unless it spreads the old arm first, as `talk` does. `shock` relies on this: its
 * far arm names no `holds`, its `held` is empty, and book and pencil appear in `around` instead.
 */
import type { Pose } from '../body/body';
import { BOOK, PAGE, PENCIL } from '../body/things';
import { EXPRESSIONS, type Expression } from '../head/expressions';
import { group } from '../kit/paint';

/** The size of a frame. Juk stands slightly right of its middle and looks left. */
export const FRAME = { width: 1241, height: 828 };

/**
 * The turn applies before the shift, so the shift is not turned with the pencil.
 */
const UPRIGHT = group(PENCIL, 'translate(-4 -104) rotate(88)');

/**
 * Carries no expression, so it also fits a person whose mood is given separately, as in `JUK`.
 */
export const STAND: Pose = {
  head: { x: 664, y: 158, turn: -4 },
  farArm: { line: '632,320 604,394 550,420 506,372', turn: -8, hand: 'fist', holds: UPRIGHT },
  nearArm: { line: '722,318 764,366 764,430 706,438', turn: -84, hand: 'holding' },
  farLeg: { line: '648,478 628,570 606,672', turn: 0 },
  nearLeg: { line: '706,478 712,580 700,682', turn: 0 },
  held: group(BOOK, 'translate(670 388) rotate(-6)'),
};

/**
 * Poses spread from this share its nested limbs and head, so changing one in place would change
 * every pose that kept it.
 */
const stand = { ...STAND, expression: EXPRESSIONS.happy };

/** Every pose of the guide on her stage. */
export const POSES = {
  stand,
  talk: {
    ...stand,
    expression: { ...EXPRESSIONS.happy, frown: { far: [4, 4], near: [7, 5] }, mouth: 'talk' },
    head: { x: 664, y: 154, turn: -6 },
    farArm: { ...stand.farArm, line: '632,320 604,392 549,414 505,365' },
  },
  stride: {
    ...stand,
    lean: -2.6,
    farArm: { line: '632,318 604,384 552,424 496,412', turn: -40, hand: 'fist', holds: UPRIGHT },
    farLeg: { line: '660,478 712,566 772,642', turn: -36 },
    nearLeg: { line: '690,478 650,580 598,668', turn: 11 },
  },
  shock: {
    ...stand,
    expression: {
      gaze: { open: 1, staring: true },
      frown: { far: [14, 4], near: [15, 4] },
      mouth: 'scream',
    },
    head: { x: 664, y: 152, turn: 2 },
    farArm: { line: '632,318 562,366 494,334 484,252', turn: -8, hand: 'open' },
    nearArm: { line: '718,318 790,372 858,340 868,262', turn: 10, hand: 'open' },
    farLeg: { line: '648,478 650,580 610,672', turn: 0 },
    nearLeg: { line: '704,478 694,580 728,682', turn: 0 },
    held: '',
    around:
      group(BOOK, 'translate(430 540) rotate(-42)') +
      group(PAGE, 'translate(392 172) rotate(-24)') +
      group(PAGE, 'translate(960 160) rotate(36)') +
      group(PAGE, 'translate(948 470) rotate(-10) scale(0.8)') +
      group(PENCIL, 'translate(1010 286) rotate(136)'),
  },
} satisfies Record<string, Pose & { expression: Expression }>;
