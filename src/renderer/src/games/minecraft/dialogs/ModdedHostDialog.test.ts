import { expect, test, vi } from 'vitest';
import { fabricLike, namedMods } from './ModdedHostDialog';

vi.mock('../../../link/kez', () => import('../../../link/testKez'));

test.each([
  ['', 'quilt', 'Quilt'],
  ['needs Fabric API', undefined, 'Fabric'],
  ['Quilt mods are missing', undefined, 'Quilt'],
  ['a Forge server, not Fabric', undefined, null],
  ['prefabricated', undefined, null],
])('finds the mod loader in "%s" from the client %s: %s', (message, client, loader) =>
  expect(fabricLike(message, client)).toBe(loader),
);

test('only valid names of mods are shown, and six at most', () => {
  expect(namedMods('No. The mods it names: sodium, My Mod, lithium.')).toEqual([
    'sodium',
    'lithium',
  ]);
  expect(namedMods(`The mods it names: ${'ab, '.repeat(9)}`)).toHaveLength(6);
  expect(namedMods('No.')).toEqual([]);
});
