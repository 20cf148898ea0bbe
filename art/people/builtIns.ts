import type { Pose } from '../body/body';
import { GAMEPAD, MUG } from '../body/things';
import { JUK } from '../juk/look';
import { group } from '../kit/paint';
import type { WholePerson } from './person';

/** At ease, with a cup of tea in one hand and the other in a pocket. */
const WITH_TEA: Pose = {
  head: { x: 664, y: 163, turn: -3 },
  farArm: {
    line: '632,320 606,396 566,418 540,372',
    turn: 6,
    hand: 'fist',
    holds: group(MUG, 'translate(-30 -22)'),
  },
  nearArm: { line: '722,318 754,376 764,436 756,492', turn: 176, hand: 'fist' },
  farLeg: { line: '648,478 636,574 622,672', turn: 0 },
  nearLeg: { line: '706,478 712,580 706,682', turn: 0 },
};

/** A break between two rounds. */
const BETWEEN_ROUNDS: Pose = {
  head: { x: 666, y: 165, turn: 4 },
  farArm: {
    line: '632,320 598,392 556,414 520,372',
    turn: -14,
    hand: 'fist',
    holds: group(GAMEPAD, 'translate(-8 -40) rotate(-12)'),
  },
  nearArm: { line: '722,322 784,378 800,436 752,462', turn: -72, hand: 'fist' },
  farLeg: { line: '648,478 612,570 588,672', turn: 0 },
  nearLeg: { line: '706,478 724,580 728,682', turn: 0 },
};

/** Calm, and the last to speak. */
const ZIDU: WholePerson = {
  head: {
    skin: '#B0714C',
    age: 29,
    build: { cheeks: 0.98, jaw: 1, chin: 1.12, length: 1.03 },
    eyes: { iris: '#B4763A', size: 0.94, slant: 0.1, lashes: false },
    brows: { colour: '#33262F', weight: 1.25 },
    nose: 'long',
    hair: { colour: '#3A2B3A', worn: 'afro' },
    glasses: { kind: 'round', frame: '#F2B84B' },
  },
  mood: 'calm',
  lean: -3,
  turned: true,
  clothes: { kind: 'scarf', colour: '#3F8C80', second: '#EFB349', broad: 1.04 },
  legwear: {
    trousers: '#5B4A5E',
    socks: { near: '#EFB349', far: '#EFB349' },
    boots: '#8C5A3C',
  },
  pose: WITH_TEA,
  wall: { kind: 'squares', colour: '#2C5347' },
};

/** Loud, and never sorry. */
const VIDO: WholePerson = {
  head: {
    skin: '#F3B48C',
    age: 23,
    build: { cheeks: 0.98, jaw: 0.96, chin: 0.86, length: 1.02 },
    eyes: { iris: '#43A886', size: 0.96, slant: 1.5, lashes: true },
    brows: { colour: '#7A6BA6', weight: 1.2 },
    nose: 'pointed',
    lips: { fang: true },
    hair: { colour: '#E6E0F2', worn: 'windswept' },
    touch: 'plaster',
  },
  mood: 'cocky',
  lean: 5,
  clothes: { kind: 'headphones', colour: '#F0765A', second: '#A8483E', broad: 1 },
  legwear: {
    trousers: '#3B3B58',
    socks: { near: '#FFF4DD', far: '#43A886' },
    boots: '#E9E4F2',
  },
  pose: BETWEEN_ROUNDS,
  wall: { kind: 'squares', colour: '#533862' },
};

export const BUILT_INS = { juk: JUK, zidu: ZIDU, vido: VIDO };
