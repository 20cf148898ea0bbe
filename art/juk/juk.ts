import { KEY, PENCIL } from '../body/things';
import { group } from '../kit/paint';
import type { Person } from '../people/person';
import { STAND } from './poses';

/** Juk, as she looks in every picture. */
export const JUK: Person = {
  head: {
    skin: '#F8C29C',
    age: 26,
    build: { cheeks: 1, jaw: 1, chin: 1, length: 1 },
    eyes: { iris: '#A5623C', size: 1, slant: 0, lashes: true },
    brows: { colour: '#4F2D24', weight: 1 },
    nose: 'hook',
    lips: { line: '#A9443A' },
    freckles: true,
    hair: { colour: '#7A4A33', worn: 'bob' },
    touch: 'earring',
    // A pencil that she has forgotten there, and is looking for.
    tucked: group(PENCIL, 'translate(84 -4) rotate(-24)'),
  },
  mood: 'happy',
  lean: 2,
  clothes: { kind: 'turtleneck', colour: '#86B2F7', second: '#FFF4DD', broad: 1 },
  legwear: {
    trousers: '#46578E',
    socks: { near: '#E0664F', far: '#FFF4DD' },
    boots: '#F7BD4A',
    charm: group(KEY, 'translate(640 506) rotate(4)'),
  },
  pose: STAND,
  wall: { kind: 'squares', colour: '#33426C' },
};
