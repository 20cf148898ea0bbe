import type { Head } from '../head/head';
import { group } from '../kit/paint';
import type { Person } from '../people/person';
import { HAIR, JUMPER, SKIN, WALL } from './colours';
import { PENCIL } from './things';

/** Juk's head is the same in every picture of hers. */
export const HEAD: Head = {
  skin: SKIN,
  age: 26,
  build: { cheeks: 1, jaw: 1, chin: 1, length: 1 },
  eyes: { iris: '#A5623C', size: 1, slant: 0, lashes: true },
  brows: { colour: '#4F2D24', weight: 1 },
  nose: 'hook',
  lips: { line: '#A9443A' },
  freckles: true,
  hair: { colour: HAIR, worn: 'bob' },
  touch: 'earring',
  // Forgotten there; she is looking for it.
  tucked: group(PENCIL, 'translate(84 -4) rotate(-24)'),
};

export const JUK: Person = {
  head: HEAD,
  mood: 'happy',
  lean: 2,
  clothes: { kind: 'turtleneck', colour: JUMPER, second: '#FFF4DD', broad: 1 },
  wall: { kind: 'squares', colour: WALL },
};
