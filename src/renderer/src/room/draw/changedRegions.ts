import type { DrawnLayer, PlanLayer } from '#shared/rooms/drawing/plan';
import { layerTint, placeKey } from '#shared/rooms/drawing/sceneKeys';
import { sinkLook } from '#shared/rooms/drawing/sunkItem';
import type { Box, RoomManifest } from '#shared/rooms/manifest';
import { polygonBounds } from '#shared/rooms/polygon';
import type { PlanAssets } from './assets';
import { around, intersect } from './canvas';
import { layerRect } from './piece';

type Layers = readonly PlanLayer[];

/** Whether two lists of layers differ only in their colours. */
export const isSamePlace = (before: Layers, after: Layers) =>
  before.length === after.length &&
  before.every((layer, index) => placeKey(layer) === placeKey(after[index] as PlanLayer));

/** Returns the area that a layer may cover. */
function layerRegion(layer: DrawnLayer, canvas: RoomManifest['canvas'], assets: PlanAssets) {
  const rect = layerRect(layer, canvas, assets);
  if (!rect) return null;
  const sink = layer.kind === 'item' && sinkLook(layer);
  const [x, y, w, h] = rect;
  // Items that sink into a cushion are drawn lower and have a shadow.
  const margin = sink ? sink.shift + 0.1 * w + 8 : 1;
  const region: Box = [x - margin, y - margin, w + 2 * margin, h + 2 * margin];
  return layer.clip ? intersect(region, layer.clip.map(polygonBounds).reduce(around)) : region;
}

/** Returns the layers of the first list that the second one lacks. */
function missingIn(layers: Layers, others: Layers) {
  const keyOf = (layer: PlanLayer) => `${placeKey(layer)} ${layerTint(layer)}`;
  const remaining = others.map(keyOf);
  return layers.filter((layer) => {
    const index = remaining.indexOf(keyOf(layer));
    if (index >= 0) remaining.splice(index, 1);
    return index < 0;
  });
}

/** Returns the parts of the room in which the two lists look different. */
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
