import type { DrawnLayer, PlanLayer } from '#shared/rooms/drawing/plan';
import { layerTint, placeKey } from '#shared/rooms/drawing/sceneKeys';
import { sinkLook } from '#shared/rooms/drawing/sunkItem';
import type { Box, RoomManifest } from '#shared/rooms/manifest';
import { polygonBounds } from '#shared/rooms/polygon';
import type { PlanAssets } from './assets';
import { around, intersect } from './canvas';
import { layerRect } from './piece';

type Layers = readonly PlanLayer[];

/** Whether two lists differ in nothing but colours. */
export const isSamePlace = (before: Layers, after: Layers) =>
  before.length === after.length &&
  before.every((layer, index) => placeKey(layer) === placeKey(after[index] as PlanLayer));

/** All that a layer may touch. */
function layerRegion(layer: DrawnLayer, canvas: RoomManifest['canvas'], assets: PlanAssets) {
  const rect = layerRect(layer, canvas, assets);
  if (!rect) return null;
  const look = layer.kind === 'item' && sinkLook(layer);
  const [x, y, w, h] = rect;
  // What sinks into a cushion is drawn lower, and has its shadow there.
  const spare = look ? look.shift + 0.1 * w + 8 : 1;
  const region: Box = [x - spare, y - spare, w + 2 * spare, h + 2 * spare];
  return layer.clip ? intersect(region, layer.clip.map(polygonBounds).reduce(around)) : region;
}

/** The layers of the first list that the second one lacks. */
function missingIn(layers: Layers, others: Layers) {
  const keyOf = (layer: PlanLayer) => `${placeKey(layer)} ${layerTint(layer)}`;
  const left = others.map(keyOf);
  return layers.filter((layer) => {
    const at = left.indexOf(keyOf(layer));
    if (at >= 0) left.splice(at, 1);
    return at < 0;
  });
}

/** The parts of the room in which the layers look different. */
export function changedRegions(
  before: Layers,
  after: Layers,
  canvas: RoomManifest['canvas'],
  assets: PlanAssets,
): Box[] {
  const changed = [...missingIn(before, after), ...missingIn(after, before)];
  return changed.flatMap((layer) => {
    const region = layer.kind === 'avatar' ? null : layerRegion(layer, canvas, assets);
    return region ? [region] : [];
  });
}
