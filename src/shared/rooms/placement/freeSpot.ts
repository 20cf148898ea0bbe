import { stageViewport, viewportToCanvas } from '../drawing/viewport';
import type { Box, Component, RoomManifest } from '../manifest';
import type { SlotId } from '../names';
import { findItem, resolveSlots } from '../resolve';
import type { RoomState } from '../state';
import type { Spot } from './nearest';
import { placementOf, placementRegions } from './regions';
import { snapSpot } from './snap';
import { type SpriteFit, type SpriteOptions, spotValid, spriteFit } from './spots';

/** How far apart the places are that are tried. */
const STEP = 64;
/** From this share on, something counts as hidden. */
const HIDDEN = 0.4;
/** A new item hardly reaches under a panel, or out of the side of the room where it was wanted. */
const OUTSIDE_WEIGHT = 4;
/** What a new plant on the floor mustn't hide either. */
const FURNITURE: readonly SlotId[] = ['bed', 'chair', 'shelf'];
/** How much the companion hides, as shares of her height: a portrait is wider than a whole figure. */
const FIGURE = { width: 0.6, height: 0.9 };
/** The narrowest screen that rooms are made for. */
const SCREEN = [1512, 982] as const;

function herBox({ avatar: { x, y, height } }: RoomManifest): Box {
  const [w, h] = [FIGURE.width * height, FIGURE.height * height];
  return [x - w / 2, y - h, w, h];
}

/** What every desktop shows of a room. */
export function desktopBox({ canvas, avatar }: RoomManifest): Box {
  const view = stageViewport(canvas, avatar, ...SCREEN);
  const [left, top] = viewportToCanvas(view, 0, 0);
  const [right, bottom] = viewportToCanvas(view, ...SCREEN);
  return [left, top, right - left, bottom - top];
}

/** How much of the smaller box lies in both. */
function sharedBy([x1, y1, w1, h1]: Box, [x2, y2, w2, h2]: Box) {
  const width = Math.min(x1 + w1, x2 + w2) - Math.max(x1, x2);
  const height = Math.min(y1 + h1, y2 + h2) - Math.max(y1, y2);
  return (Math.max(0, width) * Math.max(0, height)) / Math.min(w1 * h1, w2 * h2);
}

function boxAt(sizeAt: SpriteFit, { x, y }: Spot): Box {
  // Without a size, it is a point.
  const { w, h } = sizeAt(y) ?? { w: 1, h: 1 };
  return [x - w / 2, y - h, w || 1, h || 1];
}

/** The wanted place, and the others of the canvas, the nearest first. */
function placesAround(wanted: Spot, [width, height]: RoomManifest['canvas']): Spot[] {
  const { x, y } = wanted;
  const steps = (at: number, length: number) => {
    const first = -Math.floor(at / STEP);
    const count = Math.max(1, Math.floor(length / STEP));
    return Array.from({ length: count }, (_, step) => Math.round(at + (first + step) * STEP));
  };
  const places = steps(x, width).flatMap((x) => steps(y, height).map((y) => ({ x, y })));
  const far = (place: Spot) => Math.hypot(place.x - x, place.y - y);
  return [wanted, ...places.sort((a, b) => far(a) - far(b))];
}

interface FreeSpotOptions extends SpriteOptions {
  /** The pack names the wanted place, so that she doesn't stand before it. */
  isNamed?: boolean;
}

/** The spot nearest to the wanted one where an item is in sight, and hides none of the others. */
export function freeSpot(
  manifest: RoomManifest,
  state: RoomState,
  component: Component,
  wanted: Spot,
  { scale = 1, natural = null, within, isNamed = false }: FreeSpotOptions = {},
): Spot {
  const regions = placementRegions(manifest, state);
  const fit = spriteFit(regions, component, scale, natural);
  const placement = placementOf(component);
  const others = state.items.flatMap((item) => {
    const other = findItem(manifest, item.id);
    if (!other) return [];
    const box = boxAt(spriteFit(regions, other, item.scale ?? 1, null), item);
    return [{ box, isBeside: placement === 'wall' && placementOf(other) === 'wall' }];
  });
  const furniture = resolveSlots(manifest, state).flatMap(({ slot, component: { box } }) =>
    placement === 'floor' && box && FURNITURE.includes(slot) ? [box] : [],
  );
  const [her, desktop] = [herBox(manifest), desktopBox(manifest)];
  const outside = (box: Box, part?: Box) => (part ? 1 - sharedBy(box, part) : 0);
  let best = { spot: wanted, hidden: Number.POSITIVE_INFINITY };
  for (const place of placesAround(wanted, manifest.canvas)) {
    // To find the nearest spot on the floor or a wall takes long, and the next place may be one.
    const isSpot = place === wanted || placement === 'surface';
    if (!isSpot && !spotValid(regions, placement, place.x, place.y, fit)) continue;
    const { x, y } = isSpot ? snapSpot(regions, component, place.x, place.y, { fit }) : place;
    const box = boxAt(fit, { x, y });
    const shares = [OUTSIDE_WEIGHT * outside(box, within)];
    for (const other of others) {
      const share = sharedBy(box, other.box);
      // Pictures on a wall don't overlap at all.
      shares.push(other.isBeside && share > 0 ? HIDDEN + share : share);
    }
    if (!isNamed || place !== wanted) {
      shares.push(outside(box, desktop), ...[her, ...furniture].map((it) => sharedBy(box, it)));
    }
    const hidden = Math.max(...shares);
    if (hidden < best.hidden) best = { spot: { x, y }, hidden };
    if (hidden <= HIDDEN) break;
  }
  return best.spot;
}
