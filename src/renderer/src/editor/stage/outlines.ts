import { LRUCache } from 'lru-cache';
import { clamp } from '#shared/numbers';
import { type DrawnLayer, itemRect, type RoomDrawPlan } from '#shared/rooms/drawing/plan';
import type { Box } from '#shared/rooms/manifest';
import type { SlotId } from '#shared/rooms/names';
import { pointInPolygon } from '#shared/rooms/polygon';
import { around, ctx2d, makeCanvas, readPixels } from '../../room/draw/canvas';
import type { Resolve } from '../../room/draw/files';
import { loadRoomImage, pixelBounds } from '../../room/draw/pictures';

// The pointer finds pieces by the opaque pixels of their pictures, not by their rectangles.

/** The opaque area of a picture. */
export interface Outline {
  /** The size of the original picture. */
  natural: readonly [width: number, height: number];
  width: number;
  height: number;
  isSolid: (x: number, y: number) => boolean;
  /** The bounds of the opaque area, in the outline's pixels; `null` if there is none. */
  bounds: Box | null;
}

/** Outlines by the path of the picture. */
export type Outlines = ReadonlyMap<string, Outline>;

const OUTLINE_MAX_PX = 256;
const SOLID_ALPHA = 40;

async function outlineOf(address: string): Promise<Outline> {
  const picture = await loadRoomImage(address);
  const scale = Math.min(1, OUTLINE_MAX_PX / Math.max(picture.width, picture.height));
  const canvas = makeCanvas(picture.width * scale, picture.height * scale);
  const { width, height } = canvas;
  ctx2d(canvas, { willReadFrequently: true }).drawImage(picture, 0, 0, width, height);
  const pixels = readPixels(canvas);
  const isSolid = (at: number) => (pixels.data[at + 3] as number) >= SOLID_ALPHA;
  return {
    natural: [picture.width, picture.height],
    width,
    height,
    isSolid: (x, y) => isSolid(4 * (y * width + x)),
    bounds: pixelBounds(pixels, isSolid),
  };
}

const outlineCache = new LRUCache<string, Promise<Outline>>({ max: 400 });

/** Loads the outlines of a plan's pictures. Leaves out pictures that can't be loaded. */
export async function outlinesOf(plan: RoomDrawPlan, resolve: Resolve): Promise<Outlines> {
  const outlines = new Map<string, Outline>();
  const layers = plan.layers.filter((layer) => layer.kind !== 'avatar');
  const paths = new Set(layers.map(({ frame }) => frame.src));
  await Promise.all(
    [...paths].map(async (path) => {
      const address = resolve(path);
      const outline = outlineCache.get(address) ?? outlineOf(address);
      outlineCache.set(address, outline);
      try {
        outlines.set(path, await outline);
      } catch {
        // Forget the failure, so that the next change tries again.
        outlineCache.delete(address);
      }
    }),
  );
  return outlines;
}

function rectOf(layer: DrawnLayer, { canvas }: RoomDrawPlan, outlines: Outlines): Box | null {
  if (layer.kind === 'slot') return layer.box ?? [0, 0, ...canvas];
  const natural = layer.size ?? outlines.get(layer.frame.src)?.natural;
  return natural ? itemRect(layer, natural) : null;
}

export type Picked =
  { kind: 'item'; index: number } | { kind: 'slot'; slot: SlotId } | { kind: 'avatar' };

function isHit(layer: DrawnLayer, plan: RoomDrawPlan, outlines: Outlines, x: number, y: number) {
  const outline = outlines.get(layer.frame.src);
  const rect = rectOf(layer, plan, outlines);
  if (!outline || !rect) return false;
  const across = (x - rect[0]) / rect[2];
  const [u, v] = [
    layer.kind === 'item' && layer.flip ? 1 - across : across,
    (y - rect[1]) / rect[3],
  ];
  if (u < 0 || u > 1 || v < 0 || v > 1) return false;
  const pixel = (share: number, length: number) => clamp(Math.floor(share * length), 0, length - 1);
  return outline.isSolid(pixel(u, outline.width), pixel(v, outline.height));
}

/** Half the width of her body, and with arms and hair, as shares of her height. */
const BODY_REACH = 0.13;
const AVATAR_REACH = 0.25;

/** Returns the topmost thing at a point of the room. Only the slots in `slots` can be picked. */
export function pick(
  plan: RoomDrawPlan,
  outlines: Outlines,
  [x, y]: readonly [number, number],
  slots: readonly SlotId[],
): Picked | null {
  // A shelf's front edge hides the things behind it, even if the shelf itself can't be picked.
  let isBehindLip = false;
  let isBesideAvatar = false;
  for (const layer of plan.layers.toReversed()) {
    if (layer.kind === 'avatar') {
      const { height } = layer;
      const isAsHigh = y <= layer.y && y >= layer.y - height * 0.95;
      const away = Math.abs(x - layer.x) / height;
      if (isAsHigh && away <= BODY_REACH) return { kind: 'avatar' };
      isBesideAvatar = isAsHigh && away <= AVATAR_REACH;
      continue;
    }
    if (layer.clip && !layer.clip.some((polygon) => pointInPolygon(polygon, x, y))) continue;
    if (layer.kind === 'item') {
      const { index } = layer;
      if (!isBehindLip && isHit(layer, plan, outlines, x, y)) return { kind: 'item', index };
      continue;
    }
    const { slot } = layer;
    const canPick = slots.includes(slot);
    if (canPick && (layer.clip || isHit(layer, plan, outlines, x, y)))
      return isBesideAvatar ? { kind: 'avatar' } : { kind: 'slot', slot };
    if (layer.clip) isBehindLip = true;
  }
  return isBesideAvatar ? { kind: 'avatar' } : null;
}

/** Returns an item's box in the room; `null` until its picture is loaded. */
export function itemBox(plan: RoomDrawPlan, outlines: Outlines, index: number): Box | null {
  const layer = plan.layers.find((each) => each.kind === 'item' && each.index === index);
  return layer?.kind === 'item' ? rectOf(layer, plan, outlines) : null;
}

/** Returns the visible area of a slot's piece, which is often a small part of its picture. */
export function slotBox(plan: RoomDrawPlan, outlines: Outlines, slot: SlotId): Box | null {
  const boxes = plan.layers.flatMap((layer): Box[] => {
    if (layer.kind !== 'slot' || layer.slot !== slot) return [];
    const outline = outlines.get(layer.frame.src);
    const rect = rectOf(layer, plan, outlines);
    if (!outline?.bounds || !rect) return [];
    const [left, top, across, down] = outline.bounds;
    const [sx, sy] = [rect[2] / outline.width, rect[3] / outline.height];
    return [[rect[0] + left * sx, rect[1] + top * sy, across * sx, down * sy]];
  });
  return boxes.length > 0 ? boxes.reduce(around) : null;
}
