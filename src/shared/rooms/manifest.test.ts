import { expect, test } from 'vitest';
import { isSafeRoomPackPath, parseRoomManifest } from './manifest';
import { testManifest, testPack } from './testRoom';

const square = [
  [0, 0],
  [9, 0],
  [9, 9],
];
const piece = (change: object) => ({
  id: 'pot',
  slot: 'item',
  name: 'Pot',
  frames: { day: { src: 'pot.webp' } },
  ...change,
});
const withPieces = (...pieces: object[]) => ({
  ...testPack(),
  components: [...testPack().components, ...pieces],
});
const parsePiece = (change: object) =>
  parseRoomManifest(withPieces(piece(change)))?.components.at(-1);

test('keeps the order of the slots, and drops unknown and invalid fields', () => {
  const manifest = testManifest({
    extra: 1,
    horizon: 'low',
    floor: [0, 0, 0, 0],
    overlay: { day: 'red' },
  });
  expect(Object.keys(manifest.slots)).toEqual(['view', 'shell', 'bed', 'shelf', 'lamp']);
  expect(manifest).toMatchObject({ overlay: {} });
  expect(manifest).not.toHaveProperty('extra');
  expect([manifest.horizon, manifest.floor]).toEqual([undefined, undefined]);
});

const mask = { src: 'a.webp', mask: 'b.webp' };
test.each([
  ['a version as text', { version: '1' }],
  ['an unknown pack', { id: 'attic' }],
  ['a blank place', { place: ' ' }],
  ['a huge canvas', { canvas: [5000, 600] }],
  ['nowhere to stand', { avatar: { x: 1, y: 1, height: 0 } }],
  ['an unknown slot', { slots: { roof: { z: 1, options: ['lake'] } } }],
  ['a slot with the piece of another', { slots: { shell: { z: 1, options: ['lake'] } } }],
  ['a slot without pieces', { slots: { shell: { z: 1, options: [] } } }],
  [
    'too many pieces',
    { slots: {}, components: Array.from({ length: 401 }, (_, n) => piece({ id: `p${n}` })) },
  ],
  ['a piece twice', withPieces(piece({}), piece({}))],
  ['a wrong box', withPieces(piece({ box: [0, 0, 0, 5] }))],
  ['a picture outside of the pack', withPieces(piece({ frames: { day: { src: '../a.webp' } } }))],
  [
    'a night without its mask',
    withPieces(piece({ tintable: true, frames: { day: mask, night: { src: 'a.webp' } } })),
  ],
])('refuses %s', (_, change) => {
  expect(parseRoomManifest({ ...testPack(), ...change })).toBeNull();
});

test('accepts 400 pieces, and a room without slots', () => {
  const components = Array.from({ length: 400 }, (_, n) => piece({ id: `p${n}` }));
  expect(parseRoomManifest({ ...testPack(), slots: {}, components })?.components).toHaveLength(400);
});

test('drops the fields of a piece that are invalid or do not apply', () => {
  const frames = {
    day: {
      src: 'a.webp',
      glowTint: true,
      particles: [{ kind: 'hail' }, { kind: 'snow', density: 9 }],
    },
  };
  const pot = parsePiece({
    frames,
    foot: 2000,
    swatches: ['red', '#ABCDEF'],
    patterns: ['polka'],
    cycle: true,
    fit: 'cover',
  });
  expect(pot).toEqual({
    ...piece({ frames: { day: { src: 'a.webp', particles: [{ kind: 'snow', density: 3 }] } } }),
    swatches: ['#abcdef'],
  });
  const tintable = parsePiece({
    tintable: true,
    frames: { day: mask },
    patterns: ['plain', 'polka', 'polka', 'No'],
  });
  expect(tintable?.patterns).toEqual(['polka']);
});

test('counts invalid entries towards the limit of tops, but not of surfaces', () => {
  const wrong = (count: number) => Array(count).fill(null);
  const tops = [...wrong(24), ...Array(6).fill({ area: square })];
  const boxes = [...wrong(20), ...Array(10).fill([0, 0, 5, 0])];
  const pot = parsePiece({ surfaceTops: tops, surfaces: boxes });
  expect(pot?.surfaceTops).toBeUndefined();
  expect(pot?.surfaces).toHaveLength(10);
});

test('ignores patterns that are drawn by code or listed twice', () => {
  const tile = {
    name: 'Leaves',
    adjective: 'leafy',
    tile: 't.png',
    period: [64, 64],
    surfaces: ['walls', 'sky'],
  };
  const ids = ['pinstripe', 'plain', 'leaves', 'leaves'];
  const { patternTiles } = testManifest({
    patternTiles: [
      ...ids.map((id) => ({ ...tile, id })),
      { ...tile, id: 'sky', surfaces: ['sky'] },
    ],
  });
  expect(patternTiles).toEqual([{ ...tile, id: 'leaves', surfaces: ['walls'] }]);
});

test.each([
  '/a.webp',
  'a//b.webp',
  './a.webp',
  'a/../b.webp',
  'c:a.webp',
  'a\\b.webp',
  'a\0.webp',
  'a.svg',
  '',
  `${'a'.repeat(200)}.png`,
])('refuses %j as the path of a picture', (path) => expect(isSafeRoomPackPath(path)).toBe(false));
