/*
 * Paints a room's layers onto a canvas in list order, so that later layers cover earlier ones. For
 * each layer, the picture and its rectangle are looked up in the shared assets, the layer's own
 * polygons narrow the drawing area, and then the piece goes to `drawSunk` or `drawPiece`.
 */
import type { DrawnLayer, PlanLayer } from '#shared/rooms/drawing/plan';
import { sinkLook } from '#shared/rooms/drawing/sunkItem';
import type { Box, Polygon, RoomManifest } from '#shared/rooms/manifest';
import type { PlanAssets } from './assets';
import type { Context } from './canvas';
import { drawPiece, layerRect } from './piece';
import { drawSunk } from './sunkItem';

function clipToPolygons(ctx: Context, polygons: readonly Polygon[]) {
  // One path collects all polygons, because a separate `clip` call for each would leave only their
  // intersection.
  ctx.beginPath();
  for (const polygon of polygons) {
    polygon.forEach(([x, y], index) => {
      if (index === 0) ctx.moveTo(x, y);
      else ctx.lineTo(x, y);
    });
    ctx.closePath();
  }
  ctx.clip();
}

function drawLayer(
  ctx: Context,
  layer: DrawnLayer,
  canvas: RoomManifest['canvas'],
  assets: PlanAssets,
  scale: number,
  clip?: Box,
) {
  const picture = assets.images.get(layer.frame.src);
  const rect = layerRect(layer, canvas, assets);
  if (!picture || !rect) return;
  ctx.save();
  if (layer.clip) clipToPolygons(ctx, layer.clip);
  const sink = layer.kind === 'item' && sinkLook(layer);
  // `drawSunk` gets no `clip`, but the region clipped in `drawRoomLayers` still limits what it
  // paints.
  if (sink) drawSunk(ctx, layer, sink, picture, rect, assets, scale);
  else drawPiece(ctx, layer, picture, rect, assets, scale, clip);
  ctx.restore();
}

/**
 * Draws layers in order, without the companion. `ctx` has `scale` pixels for one of the room. Only
 * the area in `clip` is changed, and pieces without a loaded picture are skipped.
 */
export function drawRoomLayers(
  ctx: Context,
  layers: readonly PlanLayer[],
  canvas: RoomManifest['canvas'],
  assets: PlanAssets,
  scale: number,
  clip?: Box,
) {
  ctx.save();
  if (clip) {
    ctx.beginPath();
    ctx.rect(...clip);
    ctx.clip();
  }
  for (const layer of layers) {
    if (layer.kind !== 'avatar') drawLayer(ctx, layer, canvas, assets, scale, clip);
  }
  ctx.restore();
}
