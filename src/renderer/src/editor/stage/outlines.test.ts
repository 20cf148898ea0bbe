/*
 * Checks picking, boxes and the choice of the panels' side without loading a picture. Draw plans
 * come from the shared test room, while the outlines are made by hand and joined to the plan by
 * picture path. Each test passes both to the functions directly, so no store is involved.
 */
import { expect, test } from 'vitest';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { placementRegions } from '#shared/rooms/placement/regions';
import { mug, testManifest, testState } from '#shared/rooms/testRoom';
import { itemBox, type Outline, type Outlines, pick, slotBox } from './outlines';
import { placementPanelSide } from './panelSide';

const manifest = testManifest();
const planOf = (items = [mug], flip?: true) =>
  roomDrawPlan(manifest, testState({ items: items.map((item) => ({ ...item, flip })) }), 'day');

/** A test outline of ten by ten pixels, opaque where `isSolid` returns true. */
const outline = (isSolid: Outline['isSolid'] = () => true): Outline => ({
  natural: [30, 30],
  width: 10,
  height: 10,
  isSolid,
  bounds: [2, 2, 4, 4],
});

/**
 * The keys must equal the paths in the plan, since a piece without an outline has no pixels to
 * hit. Only the mug's outline can be swapped.
 */
const outlines = (mugs = outline()): Outlines =>
  new Map([
    ['mug.webp', mugs],
    ['timber.webp', outline()],
    ['plank.webp', outline(() => false)],
  ]);

test('finds the topmost item at a point, or the companion', () => {
  const at = (x: number, y: number, slots: Parameters<typeof pick>[3] = ['shell']) =>
    pick(planOf(), outlines(), [x, y], slots);
  expect(at(700, 140)).toEqual({ kind: 'item', index: 0 });
  expect(at(100, 140)).toEqual({ kind: 'slot', slot: 'shell' });
  expect(at(100, 140, [])).toBeNull();
  // The companion is found by her position and height alone; no outline is read for her.
  expect(at(500, 500)).toEqual({ kind: 'avatar' });
  expect(pick(planOf(), new Map(), [700, 140], ['shell'])).toBeNull();
});

test('finds an item right beside the companion', () => {
  const plan = planOf([{ id: 'plant', x: 555, y: 570 }]);
  const known = new Map([...outlines(), ['plant.webp', outline()]]);
  const at = (x: number) => pick(plan, known, [x, 500], ['shell'])?.kind;
  // Close to her middle the companion is picked as soon as the search reaches her. In the wider
  // zone for arms and hair she is only the fallback, so an opaque pixel of the plant wins at 550.
  expect([at(445), at(530), at(550)]).toEqual(['avatar', 'avatar', 'item']);
});

test('ignores the transparent parts of an item, also of a mirrored one', () => {
  const leftHalf = outlines(outline((x) => x < 5));
  const isMug = (x: number, flip?: true) =>
    pick(planOf([mug], flip), leftHalf, [x, 140], ['shell'])?.kind === 'item';
  // The mug's box spans 685 to 715. At 690 the share across is 5/30, which is pixel column 1 and
  // opaque; at 710 it is 25/30, column 8 and transparent. Mirroring swaps the two.
  expect([isMug(690), isMug(710), isMug(690, true), isMug(710, true)]).toEqual([
    true,
    false,
    false,
    true,
  ]);
});

test('an item behind the front edge of a shelf can’t be picked there', () => {
  const behind = { ...mug, y: 274 };
  const plan = planOf([behind]);
  const lip = plan.layers.find((layer) => layer.kind === 'slot' && layer.clip);
  const [x, y] = (lip?.kind === 'slot' && lip.clip?.[0]?.[0]) || [0, 0];
  // Steps inward from the polygon's first corner, so that the point is inside the clip and not on
  // its border.
  const point = [x + 50, y + 1] as const;
  expect(pick(plan, outlines(), point, ['shelf'])).toEqual({ kind: 'slot', slot: 'shelf' });
  // The shelf isn't pickable here, yet its edge still blocks the mug, so the search goes on to the
  // shell.
  expect(pick(plan, outlines(), point, ['shell'])).toEqual({ kind: 'slot', slot: 'shell' });
});

test('returns the box of an item, and the visible box of a slot', () => {
  expect(itemBox(planOf(), outlines(), 0)).toEqual([685, 124, 30, 30]);
  expect(itemBox(planOf(), outlines(), 1)).toBeNull();
  // The shell fills the canvas of 1000 by 600, so an outline pixel is 100 by 60, and bounds of 2,
  // 2, 4, 4 become this box.
  expect(slotBox(planOf(), outlines(), 'shell')).toEqual([200, 120, 400, 240]);
  expect(slotBox(planOf(), outlines(), 'tree')).toBeNull();
});

test('puts the panels where they hide less', () => {
  const regions = { ...placementRegions(manifest, testState()), surfaces: [] };
  // Without surfaces only the mug counts. At width 1000 the panels cover 0 to 410 or 590 to 1000,
  // so a mug at 100 sends them right and one at 900 left. At 500 neither strip hides it, and a tie
  // gives left. A width of 819 is below twice 410, which gives left at once.
  const side = (x: number, width = 1000) =>
    placementPanelSide(
      regions,
      testState({ items: [{ ...mug, x }] }),
      { scale: 1, left: 0, top: 0, width, height: 600 },
      width,
    );
  expect([side(100), side(900), side(500), side(100, 819)]).toEqual([
    'right',
    'left',
    'left',
    'left',
  ]);
});
