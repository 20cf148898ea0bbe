import { expect, test } from 'vitest';
import {
  addItem,
  clampScale,
  flipItem,
  moveItem,
  nudgeItem,
  removeItem,
  scaleItem,
  setItemPattern,
  setItemTint,
  setRoomTime,
  setSlotAccent,
  setSlotComponent,
  setSlotCycle,
  setSlotPattern,
  setSlotTint,
  slotChoice,
  switchPreset,
} from './edits';
import type { Component } from './manifest';
import { applyRoomOp } from './ops';
import { swatchesFor } from './palette';
import { findComponent } from './resolve';
import { sameState } from './state';
import { mug, testManifest, testPack, testState } from './testRoom';

const manifest = testManifest();
const empty = testState();
const withMug = testState({ items: [mug] });

test('returns the same state for an edit that the pack does not allow', () => {
  expect(
    [
      setSlotComponent(manifest, empty, 'tree', 'oak'),
      setSlotComponent(manifest, empty, 'shell', null),
      setSlotComponent(manifest, empty, 'bed', 'lamp'),
      setSlotTint(manifest, empty, 'bed', 'red'),
      setSlotPattern(manifest, empty, 'bed', 'grid'),
      setSlotPattern(manifest, empty, 'view', 'plain'),
      addItem(manifest, empty, 'lamp').state,
      moveItem(manifest, empty, 0, 5, 5),
      setItemTint(manifest, empty, 0, '#ffffff'),
      removeItem(empty, 0),
      setRoomTime(empty, 'auto'),
    ].every((state) => state === empty),
  ).toBe(true);
  expect(setItemPattern(manifest, withMug, 0, 'polka')).toBe(withMug);
});

test('keeps only the colours that a new piece can have', () => {
  const quilt = { id: 'quilt', tint: '#111111', pattern: 'plain', accent: '#222222' };
  const state = testState({ slots: { bed: quilt } });
  expect(sameState(setSlotComponent(manifest, state, 'bed', 'quilt'), state)).toBe(true);
  const bench = setSlotComponent(manifest, state, 'bed', 'bench');
  expect(bench.slots.bed).toEqual({ id: 'bench' });
  const none = setSlotComponent(manifest, state, 'bed', null);
  expect([none.slots.bed, slotChoice(manifest, none, 'bed')]).toEqual([{ id: null }, null]);
});

test('finds a new place for an item when the last shelf is removed', () => {
  const { items } = setSlotComponent(manifest, withMug, 'shelf', null);
  expect(items[0]?.y).toBeGreaterThanOrEqual(400);
});

test('sets the colour and the pattern of a slot', () => {
  const cycling = testState({ slots: { lamp: { id: 'lamp', cycle: true } } });
  expect(setSlotTint(manifest, cycling, 'lamp', '#ABCDEF').slots.lamp).toEqual({
    id: 'lamp',
    tint: '#abcdef',
  });
  const striped = setSlotPattern(manifest, empty, 'shell', 'pinstripe');
  expect(striped.slots.shell).toEqual({ id: 'timber', pattern: 'pinstripe' });
  expect(setSlotPattern(manifest, striped, 'shell', 'plain').slots.shell).toEqual({ id: 'timber' });
  expect(setSlotPattern(manifest, empty, 'bed', 'plain').slots.bed).toEqual({
    id: 'quilt',
    pattern: 'plain',
  });
});

test('places each copy of an item beside the last', () => {
  let state = empty;
  for (let copy = 0; copy < 3; copy++) state = addItem(manifest, state, 'plant').state;
  expect(state.items.map(({ x, y }) => [x, y])).toEqual([
    [440, 570],
    [392, 570],
    [344, 570],
  ]);
  expect(removeItem(state, 1).items.map(({ x }) => x)).toEqual([440, 344]);
  const clock = addItem(manifest, state, 'clock');
  expect([clock.index, clock.state.items[3]]).toEqual([3, { id: 'clock', x: 130, y: 110 }]);
});

test('puts a new item beside one that is in its place, and not behind the companion', () => {
  const taken = testState({ items: [{ id: 'plant', x: 440, y: 570, tint: '#ffffff' }] });
  const components = testPack().components.map((piece) =>
    piece.id === 'clock' ? { ...piece, placement: 'floor', box: [410, 510, 60, 60] } : piece,
  );
  const { items } = addItem(testManifest({ components }), taken, 'clock').state;
  const x = items[1]?.x ?? 0;
  expect(Math.abs(x - 440)).toBeGreaterThan(40);
  expect(Math.abs(x - manifest.avatar.x)).toBeGreaterThan(90);
});

test('moves an item onto the nearest shelf', () => {
  expect(moveItem(manifest, withMug, 0, 650, 170).items).toEqual([{ id: 'mug', x: 650, y: 154 }]);
  expect(moveItem(manifest, withMug, 0, 700, 154)).toBe(withMug);
});

test('moves an item to the next shelf in small steps', () => {
  const steps = (count: number, dy: number, from = withMug) =>
    Array.from({ length: count }).reduce<typeof from>(
      (state) => nudgeItem(manifest, state, 0, [0, dy]),
      from,
    );
  const lower = steps(1, 6);
  expect(lower.items[0]?.y).toBeGreaterThan(250);
  expect(steps(10, -6, lower).items[0]).toMatchObject({ x: 700, y: 154 });
  expect(steps(20, 6)).toEqual(steps(21, 6));
});

test('hangs a new picture beside another one', () => {
  const clock = { id: 'clock', x: 120, y: 110 };
  const { items } = addItem(manifest, testState({ items: [clock] }), 'clock').state;
  const [x, y] = [items[1]?.x ?? 0, items[1]?.y ?? 0];
  expect(Math.max(Math.abs(x - clock.x), Math.abs(y - clock.y))).toBeGreaterThanOrEqual(60);
});

test('puts no new plant in front of furniture', () => {
  const components = testPack().components.map((piece) =>
    piece.id === 'bench' ? { ...piece, box: [150, 420, 200, 160] } : piece,
  );
  const room = testState({ slots: { bed: { id: 'bench' } } });
  const add = { op: 'add', id: 'plant', side: 'left' } as const;
  const { x = 0, y = 0 } = applyRoomOp(testManifest({ components }), room, add).items[0] ?? {};
  expect(x < 160 || x > 340 || y < 480, `${x}, ${y}`).toBe(true);
});

test('offers only colours that differ clearly', () => {
  const lamp = findComponent(manifest, 'lamp') as Component;
  expect(swatchesFor(lamp)).toHaveLength(7);
  expect(swatchesFor(lamp)[0]).toBe('#ffd28a');
  const swatches = ['#FFD28B', '#000000', '#050505'];
  expect(swatchesFor({ ...lamp, swatches })).toEqual(['#ffd28a', '#000000']);
});

test('compares states whatever the order of their fields', () => {
  const { preset, ...rest } = empty;
  expect(sameState({ ...rest, plain: undefined, preset }, empty)).toBe(true);
  expect(sameState(withMug, empty)).toBe(false);
  expect(sameState(empty, null)).toBe(false);
});

test('restores the colour of a lamp when it stops changing colours', () => {
  const blue = setSlotTint(manifest, empty, 'lamp', '#0000FF');
  const cycling = setSlotCycle(manifest, blue, 'lamp', true);
  expect(cycling.slots.lamp).toEqual({ id: 'lamp', tint: '#0000ff', cycle: true });
  expect(setSlotCycle(manifest, cycling, 'lamp', false)).toEqual(blue);
  expect(setSlotCycle(manifest, empty, 'bed', true)).toBe(empty);
  const accented = setSlotAccent(manifest, empty, 'bed', '#ABCDEF');
  expect(accented.slots.bed).toEqual({ id: 'quilt', accent: '#abcdef' });
  expect(setSlotAccent(manifest, accented, 'bed', null).slots.bed).toEqual({ id: 'quilt' });
});

test('scales an item only within its limits', () => {
  expect([1.04, 0.55, 1.7, Number.NaN].map((scale) => clampScale(scale))).toEqual([
    1.04, 0.6, 1.5, 1,
  ]);
  const large = scaleItem(manifest, withMug, 0, 9);
  expect(large.items[0]?.scale).toBe(1.25);
  expect(sameState(scaleItem(manifest, large, 0, 1), withMug)).toBe(true);
  expect(sameState(flipItem(flipItem(withMug, 0), 0), withMug)).toBe(true);
});

test('keeps the time and the lighting when the kind of room changes', () => {
  const lighting = { brightness: 5, dim: 0, warmth: 0, character: false };
  const room = { ...withMug, time: 'dusk' as const, lighting };
  expect(switchPreset(room, 'forest')).toEqual(
    testState({ preset: 'forest', time: 'dusk', lighting }),
  );
  expect(switchPreset(room, 'cozy')).toBe(room);
});
