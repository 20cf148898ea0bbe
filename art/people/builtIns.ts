/*
 * Describes two people as plain data and gathers them with Juk under fixed keys. Fields left out
 * fall back to the defaults of `drawPerson`: neither has a scale, and Vido, without `turned`,
 * looks to the left. Zidu looks to the right.
 */
import { AT_REST } from '../body/poses';
import { JUK } from '../juk/juk';
import type { Person } from './person';

/** Zidu is calm, and the last to speak. */
const ZIDU: Person = {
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
  pose: AT_REST.withTea,
  wall: { kind: 'squares', colour: '#2C5347' },
};

/** Vido is loud, and never sorry. */
const VIDO: Person = {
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
  pose: AT_REST.betweenRounds,
  wall: { kind: 'squares', colour: '#533862' },
};

/**
 * The object has no wider type, so its keys remain known to the compiler. The moods calm and cocky
 * serve portraits, but `drawFacepack` leaves both out, so packs of Zidu and Vido start from
 * neutral like others.
 */
export const BUILT_INS = { juk: JUK, zidu: ZIDU, vido: VIDO };
