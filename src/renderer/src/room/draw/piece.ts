import { coverCrop } from '#shared/rooms/drawing/coverCrop';
import { type DrawnLayer, itemRect } from '#shared/rooms/drawing/plan';
import { sinkLook, sunkRect } from '#shared/rooms/drawing/sunkItem';
import type { Box, RoomManifest } from '#shared/rooms/manifest';
import type { PlanAssets } from './assets';
import { type Context, intersect, mirror, type Picture, sheetDrawer } from './canvas';
import { patternColour } from './patternColour';
import { isSheer } from './sheer';

type Canvas = RoomManifest['canvas'];

/** Returns the position of a layer's picture in the room; `null` until it is loaded. */
export function layerRect(
  layer: DrawnLayer,
  canvas: Canvas,
  { images }: Pick<PlanAssets, 'images'>,
): Box | null {
  const picture = images.get(layer.frame.src);
  if (!picture) return null;
  return layer.kind === 'item'
    ? itemRect(layer, [picture.width, picture.height])
    : (layer.box ?? [0, 0, ...canvas]);
}

export const isFlipped = (layer: DrawnLayer) => layer.kind === 'item' && layer.flip;

/** Returns the area that a new colour of the layer changes; `null` if there is none. */
export function tintRegion(layer: DrawnLayer, canvas: Canvas, assets: PlanAssets): Box | null {
  const rect = layerRect(layer, canvas, assets);
  const mask = assets.masks.get(layer.frame.mask ?? '');
  if (!rect || !mask?.bounds) return null;
  const { width, height } = mask.picture;
  const [u, v, across, down] = mask.bounds;
  const sink = layer.kind === 'item' && sinkLook(layer);
  const [x, y, w, h] = sink ? sunkRect(rect, sink) : rect;
  const [sx, sy] = [w / width, h / height];
  const left = isFlipped(layer) ? width - u - across : u;
  return [x + left * sx, y + v * sy, across * sx, down * sy];
}

const onPieceSheet = sheetDrawer();
const onTintSheet = sheetDrawer();

/**
 * Draws a layer's picture into `rect`, in its colour or pattern. Only the part in `clip` is needed.
 */
export function drawPiece(
  ctx: Context,
  layer: DrawnLayer,
  picture: Picture,
  rect: Box,
  { masks, tiles }: PlanAssets,
  scale: number,
  clip: Box = rect,
) {
  const { frame, tint, component } = layer;
  const drawImage = (
    on: Context,
    image: Picture,
    blendMode = on.globalCompositeOperation,
    box = rect,
  ) => {
    on.save();
    if (isFlipped(layer)) mirror(on, rect);
    on.globalCompositeOperation = blendMode;
    on.drawImage(image, ...box);
    on.restore();
  };
  if (layer.kind === 'slot' && layer.box && component.fit === 'cover') {
    const size = [picture.width, picture.height] as const;
    ctx.drawImage(picture, ...coverCrop(size, [rect[2], rect[3]], component.focus), ...rect);
    return;
  }
  const mask = tint && frame.mask && masks.get(frame.mask);
  if (!mask) return drawImage(ctx, picture);
  const shown = intersect(rect, clip);
  if (!shown) return;
  const pattern = patternColour(layer, rect, picture, mask, tiles, scale);
  const colour = (on: Context) => {
    on.fillStyle = tint;
    if (pattern) drawImage(on, pattern.canvas, 'source-over', pattern.box);
    else on.fillRect(...rect);
  };
  if (!isSheer(picture, mask.picture)) {
    drawImage(ctx, picture, 'source-over');
    ctx.save();
    ctx.globalCompositeOperation = 'multiply';
    onTintSheet(ctx, shown, scale, (coloured) => {
      colour(coloured);
      drawImage(coloured, mask.picture, 'destination-in');
    });
    ctx.restore();
    return;
  }
  // Things behind a sheer piece keep their colours. This takes several times as long.
  onPieceSheet(ctx, shown, scale, (piece) => {
    drawImage(piece, picture, 'source-over');
    drawImage(piece, mask.picture, 'destination-out');
    piece.globalCompositeOperation = 'lighter';
    onTintSheet(piece, shown, scale, (coloured) => {
      colour(coloured);
      drawImage(coloured, picture, 'multiply');
      for (const outline of [picture, mask.picture]) drawImage(coloured, outline, 'destination-in');
    });
  });
}
