import { createRequire } from 'node:module';
import { join } from 'node:path';
import type { Vec3 as Vector } from 'vec3';
import { expect, test } from 'vitest';
import { Places } from './places';

const load = createRequire(join(import.meta.dirname, '../../../../packs/minecraft/package.json'));
const { Vec3 } = load('vec3') as { Vec3: typeof Vector };

/** Returns the places that she knows, seen from this one, while these people are there. */
function placesFrom(x: number, names: string[] = []): Places {
  type Args = ConstructorParameters<typeof Places>;
  const known = new Map(
    ['the house', 'the tree house', 'camp', "Sam's hut"].map((name, i) => [
      name,
      new Vec3(i + 1, 64, 0),
    ]),
  );
  const company = { playerLabel: 'Sam', names, bodyOf: () => undefined } as unknown as Args[2];
  const landmarks = { find: () => undefined, spawn: new Vec3(5, 64, 0) } as unknown as Args[3];
  const creatures = { named: () => [] };
  return new Places(known, () => new Vec3(x, 64, 0), company, landmarks, creatures);
}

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
  ['the world spawn', 5],
])('finds the place that is meant by "%s"', (said, x) => {
  expect(placesFrom(0).find(said)?.at.x).toBe(x);
});

test('named places out of sight are hidden from guests', () => {
  const [near, far] = [placesFrom(0), placesFrom(100)];
  expect(near.isHidden('camp')).toBe(false);
  expect(['camp', '30 steps north', 'the castle'].map((words) => far.isHidden(words))).toEqual([
    true,
    false,
    false,
  ]);
});

test('where no owner is known, she has to ask which name is the player’s', () => {
  const locate = (words: string, names?: string[]) => () => placesFrom(0, names).locate(words);
  expect(locate('Sam')).toThrow('ask for their name in the game');
  expect(locate('player', ['Sam'])).toThrow('ask for their name in the game');
  expect(locate('Sam', ['Sam'])().who).toBe('Sam');
  expect(locate('the castle')).toThrow('you don\'t know where "the castle" is');
});
