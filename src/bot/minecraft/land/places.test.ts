import { createRequire } from 'node:module';
import { join } from 'node:path';
import type { Vec3 as Vector } from 'vec3';
import { expect, test } from 'vitest';
import { Places } from './places';

const load = createRequire(join(import.meta.dirname, '../../../../packs/minecraft/package.json'));
const { Vec3 } = load('vec3') as { Vec3: typeof Vector };

test.each([
  ['house', 1],
  ['The House', 1],
  ['my house', 1],
  ['the tree house', 2],
  ['camp', 3],
  ['the camp', 3],
  ['the castle', undefined],
  ['my hut', 4],
  ["Sam's hut", 4],
  ['the hut', 4],
])('finds the place that is meant by "%s"', (said, x) => {
  type Args = ConstructorParameters<typeof Places>;
  const known = new Map(
    ['the house', 'the tree house', 'camp', "Sam's hut"].map((name, i) => [
      name,
      new Vec3(i + 1, 64, 0),
    ]),
  );
  const company = { playerLabel: 'Sam', names: [] } as unknown as Args[2];
  const landmarks = { find: () => undefined } as unknown as Args[3];
  const places = new Places(known, () => new Vec3(0, 64, 0), company, landmarks);
  expect(places.find(said)?.at.x).toBe(x);
});
