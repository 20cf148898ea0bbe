/*
 * Checks how items are snapped, settled, layered and scaled in a small test room. The regions are
 * built once from the default state and shared, so a test that needs a different room builds its
 * own or spreads a changed copy. Several tests compare the result with an independent check, such
 * as a search over a grid, and others pin exact numbers.
 */
import { expect, test } from 'vitest';
import type { Component } from '../manifest';
import { findItem } from '../resolve';
import { mug, testManifest, testState } from '../testRoom';
import { contactY, depthScale, placedItemZ, surfaceAt } from './depth';
import { placementOf, placementRegions } from './regions';
import { scaleRangeAt } from './scale';
import { settleItems } from './settle';
import { snapSpot } from './snap';
import { spotValid, spriteFit } from './spots';

const manifest = testManifest();
const regions = placementRegions(manifest, testState());
/**
 * The cast hides a missing item, so an id that isn't in the manifest would only fail later, inside
 * a test.
 */
const item = (id: string) => findItem(manifest, id) as Component;

/** Returns points all over the room and around it, the same in each run. */
function* points(count: number) {
  let seed = 7;
  const next = () => {
    // The product stays below 2 ** 53, so the arithmetic is exact and the sequence is the same on
    // each machine.
    seed = (seed * 48271) % 2147483647;
    return seed / 2147483647;
  };
  for (let n = 0; n < count; n++) yield { x: next() * 1600 - 300, y: next() * 1200 - 300 };
}

test.each(['plant', 'mug', 'clock'])('finds a valid spot for the %s from everywhere', (id) => {
  const component = item(id);
  for (const scale of [0.6, 1, 1.5]) {
    const fit = spriteFit(regions, component, scale, null);
    for (const { x, y } of points(50)) {
      const spot = snapSpot(regions, component, x, y, { fit });
      const isValid = spotValid(regions, placementOf(component), spot.x, spot.y, fit);
      expect(isValid, `${x} ${y} → ${spot.x} ${spot.y}`).toBe(true);
      // Snapping a snapped spot again must hardly move it. The limit leaves room for one pixel
      // diagonally, which is about 1.41.
      const again = snapSpot(regions, component, spot.x, spot.y, { fit });
      expect(Math.hypot(again.x - spot.x, again.y - spot.y)).toBeLessThanOrEqual(1.5);
    }
  }
});

test('finds a spot as near as a search of the whole floor would', () => {
  const plant = item('plant');
  const fit = spriteFit(regions, plant, 1, null);
  for (const { x, y } of points(12)) {
    const spot = snapSpot(regions, plant, x, y, { fit });
    let nearest = Number.POSITIVE_INFINITY;
    for (let tryX = 0; tryX <= 1000; tryX += 10) {
      // The grid is coarse, so its best spot can be farther away than the real one. The result may
      // therefore be nearer than the grid's, and up to 3 farther because of rounding.
      for (let tryY = 400; tryY <= 620; tryY += 5) {
        if (spotValid(regions, 'floor', tryX, tryY, fit)) {
          nearest = Math.min(nearest, Math.hypot(tryX - x, tryY - y));
        }
      }
    }
    expect(Math.hypot(spot.x - x, spot.y - y)).toBeLessThan(nearest + 3);
  }
});

test('lets items stand right beside the bed, but not in it', () => {
  // Without a fit, only the point itself is checked, so the answer changes from one pixel to the
  // next.
  expect([299, 300].map((x) => spotValid(regions, 'floor', x, 500, null))).toEqual([false, true]);
});

test('moves only items that lost their place', () => {
  const plant = { id: 'plant', x: 600, y: 560 };
  const state = testState({ items: [mug, plant] });
  // `toBe` compares identity: if nothing moves, the very same state must come back, not a copy.
  expect(settleItems(manifest, state)).toBe(state);
  const { items } = settleItems(manifest, { ...state, slots: { shelf: { id: 'bookcase' } } });
  expect(items[0]?.y).toBeGreaterThanOrEqual(400);
  expect(items[1]).toBe(plant);
});

test('keeps items apart when their shelf is removed', () => {
  // The copies share one id, so settling must not tell items apart by it.
  const items = [0, 20, 70].map((x) => ({ ...mug, x: mug.x + x }));
  const settled = settleItems(manifest, testState({ items, slots: { shelf: { id: null } } })).items;
  // Each pair is measured once, so three mugs give three gaps.
  const gaps = settled.flatMap((one, at) =>
    settled.slice(at + 1).map((other) => Math.hypot(one.x - other.x, one.y - other.y)),
  );
  expect(Math.min(...gaps)).toBeGreaterThanOrEqual(16);
});

test('keeps an item that is dragged on its shelf until another is clearly nearer', () => {
  // This is the component. In this test it hides the imported mug, which is a placed item.
  const mug = item('mug');
  const fit = spriteFit(regions, mug, 1, null);
  const lineOf = (y: number, prefer: number) =>
    regions.surfaces[snapSpot(regions, mug, 700, y, { fit, prefer }).surface]?.kind;
  const line = regions.surfaces.findIndex(({ kind }) => kind === 'line');
  // `1 - line` is the other of the indexes 0 and 1, so this relies on the line being one of the
  // first two surfaces.
  expect([lineOf(200, line), lineOf(200, 1 - line)]).toEqual(['line', 'line']);
  // Here the line is beyond the capture distance, so even preferring it no longer holds the mug.
  expect([lineOf(212, line), lineOf(212, 1 - line)]).toEqual(['area', 'area']);
  expect([lineOf(190, line), lineOf(190, -1)]).toEqual(['line', 'line']);
});

test('draws items that are lower or further in front over the others', () => {
  const zOf = (id: string, y: number) => placedItemZ(regions, item(id), { id, x: 700, y });
  const shelves = [154, 256, 290].map((y) => zOf('mug', y));
  // `sort` works in place, so it gets a copy. Otherwise the list would be compared with itself.
  expect(shelves).toEqual([...shelves].sort((a, b) => a - b));
  expect(shelves[0]).toBeCloseTo(20.5);
  expect(shelves[2]).toBeLessThan(20.95);
  expect([zOf('plant', 0), zOf('clock', 200)]).toEqual([70, 15]);
  // However low the plant is, its z stays below 71, the next whole layer.
  expect(zOf('plant', 5000)).toBe(70.99);
});

test('makes floor items smaller towards the back, within bounds', () => {
  const scales = [0, 335, 570, 5000].map((y) => depthScale(regions, item('plant'), y));
  // The first and last heights run into the limits 0.3 and 1.3, while the two between them show
  // the change with depth.
  expect(scales).toEqual([0.3, 0.5, 1, 1.3]);
  expect(depthScale(regions, item('clock'), 0)).toBe(1);
});

test('limits the size of an item to the length of its shelf', () => {
  const at = (width: number) => {
    const mug: Component = { ...item('mug'), box: [0, 0, width, 30] };
    return scaleRangeAt(regions, mug, { id: 'mug', x: 700, y: 154 }, null);
  };
  // On a shelf 300 long, a width of 240 gives 300 * 0.9 / 240 = 1.125, cut to 1.12. A width of 600
  // gives 0.45, which is raised to the minimum.
  expect([at(30), at(240), at(600)]).toEqual([
    [0.6, 1.25],
    [0.6, 1.12],
    [0.6, 0.6],
  ]);
});

test('finds the surface at the foot of an item', () => {
  expect(contactY(regions, item('mug'), mug)).toBe(150);
  expect(regions.surfaces[surfaceAt(regions, 700, 151)]?.kind).toBe('line');
  expect(surfaceAt(regions, 700, 200)).toBe(-1);
});

test('lets items stand anywhere if the pack labels no surfaces', () => {
  const bare = testManifest({
    floorAreas: [],
    wallAreas: [],
    slots: {},
    components: manifest.components.filter(({ id }) => id === 'mug'),
  });
  const anywhere = placementRegions(bare, testState());
  expect(anywhere).toMatchObject({ labelled: false, perspective: false, floorTop: 468 });
  // Without surfaces or labels, the position is only rounded.
  expect(snapSpot(anywhere, item('mug'), 10.4, 20.6)).toEqual({ x: 10, y: 21, surface: -1 });
});

test('keeps an item inside the room even if it fits nowhere', () => {
  const blocked = {
    ...regions,
    floorBlocks: [
      [
        [-9, 0],
        [1009, 0],
        [1009, 900],
        [-9, 900],
      ],
    ] as [number, number][][],
  };
  // The block covers the whole floor, so the last resort applies: the point is clamped to the
  // bounds of the floor.
  expect(snapSpot(blocked, item('plant'), 1200, 100)).toEqual({ x: 1000, y: 400, surface: -1 });
});
