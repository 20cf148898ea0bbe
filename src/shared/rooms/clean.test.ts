import { expect, test } from 'vitest';
import { sanitizeRoomState } from './clean';
import { defaultRoomState } from './state';
import { testManifest } from './testRoom';

const manifest = testManifest();
const clean = (raw: object) => sanitizeRoomState(manifest, { preset: 'cozy', ...raw });

test.each([null, [], 'cozy', { preset: 'gamer', plain: true }])('resets the room %j', (raw) => {
  expect(sanitizeRoomState(manifest, raw)).toEqual(defaultRoomState());
});

test.each([
  ['an empty slot that may be empty', { bed: { id: null } }, { bed: { id: null } }],
  ['no empty wall', { shell: { id: null } }, {}],
  ['no piece of another slot', { bed: { id: 'lamp' } }, {}],
  ['no slot that the pack lacks', { tree: { id: 'oak' } }, {}],
  [
    'a colour without a piece',
    { bed: { tint: '#ABCDEF' } },
    { bed: { id: 'quilt', tint: '#abcdef' } },
  ],
  [
    'no colour where there is none',
    { bed: { id: 'bench', tint: '#abcdef', accent: '#abcdef' } },
    { bed: { id: 'bench' } },
  ],
  [
    '"plain" over a usual pattern',
    { bed: { pattern: 'plain' } },
    { bed: { id: 'quilt', pattern: 'plain' } },
  ],
  [
    'no "plain" without a usual pattern',
    { shell: { pattern: 'plain', accent: '#ABCDEF' } },
    { shell: { id: 'timber', accent: '#abcdef' } },
  ],
  [
    'only patterns for the fabric',
    { bed: { pattern: 'grid' }, shell: { pattern: 'grid' } },
    { bed: { id: 'quilt' }, shell: { id: 'timber', pattern: 'grid' } },
  ],
  [
    'a cycling light',
    { lamp: { cycle: true }, bed: { cycle: true } },
    { lamp: { id: 'lamp', cycle: true }, bed: { id: 'quilt' } },
  ],
])('keeps %s', (_, slots, kept) => {
  expect(clean({ slots }).slots).toEqual(kept);
});

test('drops invalid items, and reads at most 120', () => {
  const clock = { id: 'clock', x: 500, y: 300 };
  const wrong = [
    null,
    { id: 'lamp', x: 1, y: 1 },
    { ...clock, x: Number.NaN },
    { ...clock, id: 'gone' },
  ];
  const { items } = clean({
    items: [...wrong, { ...clock, scale: 5, flip: 1, z: 3 }, ...Array(130).fill(clock)],
  });
  expect(items).toHaveLength(116);
  expect(items[0]).toEqual({ ...clock, z: 3 });
});

test('moves items that are far outside back into the room', () => {
  const far = [1e9, -1e9, 1e308, -1e308];
  const items = ['plant', 'mug', 'clock'].flatMap((id) => far.map((x) => ({ id, x, y: -x })));
  const room = clean({ items });
  for (const { x, y } of room.items) {
    expect(x >= 0 && x <= 1000 && y >= 0 && y <= 620).toBe(true);
  }
  expect(clean(room).items).toEqual(room.items);
});

test('keeps only what is valid of the light, the setup and the figure', () => {
  const neutral = { brightness: 0, dim: 0, warmth: 0 };
  const setup = { done: ['extras', 'room', 'room', 'x'] };
  const avatar = { kind: 'live2d', modelPath: '' };
  const room = clean({ lighting: { ...neutral, character: true }, setup, avatar, widgets: [{}] });
  expect(room).toEqual({
    ...defaultRoomState(),
    lighting: { ...neutral, character: true },
    setup: { done: ['room', 'extras'] },
  });
  expect(clean({ lighting: { ...neutral, character: false } })).toEqual(defaultRoomState());
});
