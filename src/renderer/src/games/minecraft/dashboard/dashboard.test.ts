import { expect, test, vi } from 'vitest';
import { mcItemIconUrl } from '../pictures';
import { mapPixels } from './mapPixels';
import { iconState } from './vitals';

vi.mock('../../../link/kez', () => import('../../../link/testKez'));

test.each([
  [20, 'ffffffffff'],
  [19, 'fffffffffh'],
  [13, 'ffffffheee'],
  [0, 'eeeeeeeeee'],
])('%i of 20 health points are shown in ten hearts', (health, hearts) => {
  const shown = Array.from({ length: 10 }, (_, index) => iconState(health, index)[0]);
  expect(shown.join('')).toBe(hearts);
});

const map = (...cells: number[]) => btoa(String.fromCharCode(...cells));

test('what is higher on the map is lighter', () => {
  const pixels = mapPixels(2, map(0x85, 0x05, 0xf5, 0x80)) ?? [];
  expect([...pixels]).toEqual([
    0x3f, 0x5e, 0xdb, 255, 40, 60, 140, 255, 83, 124, 255, 255, 0x14, 0x14, 0x1c, 255,
  ]);
});

test.each([map(1, 2, 3), 'no base64!'])('a map that is damaged stays blank: %s', (cells) => {
  expect(mapPixels(2, cells)).toBeNull();
});

test('item pictures are loaded for the version of the world', () => {
  const icon = (version: string) => mcItemIconUrl(version, 'oak_log');
  expect(icon('Fabric 1.21.4')).toBe('/minecraft-picture/mcassets/1.21.4/item/oak_log.png');
  expect(icon('')).toBe('/minecraft-picture/mcassets/latest/item/oak_log.png');
});
