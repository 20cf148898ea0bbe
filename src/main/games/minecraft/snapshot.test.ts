import { expect, test } from 'vitest';
import { McSnapshotSchema } from './snapshot';

const least = { characterId: 'c', game: 'minecraft', ts: 1, pos: { x: 1, y: 64, z: -3 } };
const item = { name: 'oak_log', count: 3, slot: 9 };

test('a state with only the required fields gets defaults for the rest', () => {
  expect(McSnapshotSchema.parse({ ...least, secret: 1 })).toEqual({
    ...least,
    dimension: 'overworld',
    yaw: 0,
    health: 0,
    food: 0,
    held: null,
    items: [],
    activity: 'idle',
    actionName: null,
    map: null,
  });
});

test.each([
  { pos: undefined },
  { health: 21 },
  { items: [{ ...item, slot: 64 }] },
  { items: [{ ...item, count: 6401 }] },
  { items: Array(65).fill(item) },
  { map: { size: 34, cells: '' } },
])('an impossible state is refused: %j', (wrong) => {
  expect(McSnapshotSchema.safeParse({ ...least, ...wrong }).success).toBe(false);
});
