/*
 * Holds ready poses for `drawBody`, put together from shared arms and legs. Each line runs from
 * shoulder or hip to the point where the hand or foot is drawn. What a hand `holds` is placed from
 * the wrist and turns with it, while `held` is placed in the coordinates of the body.
 */
import { group } from '../kit/paint';
import type { Pose } from './body';
import { BOOK, GAMEPAD, MUG } from './things';

/**
 * Hands are drawn pointing up, so nearly half a turn lets this one hang. `as const` keeps `hand` a
 * literal, which `Pose` demands.
 */
const HANGING = { line: '722,318 754,376 764,436 756,492', turn: 176, hand: 'fist' } as const;
const ON_HIP = { line: '722,322 784,378 800,436 752,462', turn: -72, hand: 'fist' } as const;
const TOGETHER = {
  farLeg: { line: '648,478 636,574 622,672', turn: 0 },
  nearLeg: { line: '706,478 712,580 706,682', turn: 0 },
};
/**
 * The feet are 140 apart here, against 84 in `TOGETHER`.
 */
const APART = {
  farLeg: { line: '648,478 612,570 588,672', turn: 0 },
  nearLeg: { line: '706,478 724,580 728,682', turn: 0 },
};

/** How people stand by default. */
export const AT_REST = {
  withTea: {
    ...TOGETHER,
    head: { x: 664, y: 163, turn: -3 },
    farArm: {
      line: '632,320 606,396 566,418 540,372',
      turn: 6,
      hand: 'fist',
      holds: group(MUG, 'translate(-30 -22)'),
    },
    nearArm: HANGING,
  },
  betweenRounds: {
    ...APART,
    head: { x: 666, y: 165, turn: 4 },
    farArm: {
      line: '632,320 598,392 556,414 520,372',
      turn: -14,
      hand: 'fist',
      holds: group(GAMEPAD, 'translate(-8 -40) rotate(-12)'),
    },
    nearArm: ON_HIP,
  },
  withBook: {
    ...TOGETHER,
    head: { x: 664, y: 163, turn: -4 },
    farArm: { line: '632,320 604,376 594,436 604,490', turn: 186, hand: 'fist' },
    nearArm: { line: '722,318 764,366 764,430 706,438', turn: -84, hand: 'holding' },
    held: group(BOOK, 'translate(670 388) rotate(-6)'),
  },
  handOnHip: {
    ...APART,
    head: { x: 664, y: 164, turn: 3 },
    farArm: { line: '632,320 604,376 590,436 596,490', turn: 188, hand: 'fist' },
    nearArm: ON_HIP,
  },
} satisfies Record<string, Pose>;
