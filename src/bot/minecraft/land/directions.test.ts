import { createRequire } from 'node:module';
import { join } from 'node:path';
import type { Vec3 as Vector } from 'vec3';
import { expect, test } from 'vitest';
import { describeWay, parseCoordinates, parseDirections } from './directions';

const load = createRequire(join(import.meta.dirname, '../../../../packs/minecraft/package.json'));
const { Vec3 } = load('vec3') as { Vec3: typeof Vector };

test.each(['30 steps north', '30 steps north-west', '9 steps south-east'])(
  '"%s" is read as the place that is described by these words',
  (words) => {
    const here = new Vec3(100, 64, -20);
    const there = parseDirections(words, here);
    expect(there && describeWay(here, there)).toBe(words);
  },
);

test.each([
  ['420 70 330', { x: 420, y: 70, z: 330 }],
  ['x 100 z -20', { x: 100, z: -20 }],
  ['z: -20, x: 100', { x: 100, z: -20 }],
  ['100, -20', { x: 100, z: -20 }],
  ['100/64/-20', { x: 100, y: 64, z: -20 }],
  ['XYZ: 12.345 / 64.00000 / -7.123', { x: 12.345, y: 64, z: -7.123 }],
  ['(100, 64, −20)', { x: 100, y: 64, z: -20 }],
  ['64', undefined],
  ['x 100 y 64', undefined],
  ['30 steps north', undefined],
  ['1 2 3 4', undefined],
])('the coordinates "%s" are understood as %j', (words, place) => {
  expect(parseCoordinates(words)).toEqual(place);
});
