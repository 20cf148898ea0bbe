import { coverCrop } from '#shared/rooms/drawing/coverCrop';
import { type DrawnLayer, itemRect } from '#shared/rooms/drawing/plan';
import { sinkLook, sunkRect } from '#shared/rooms/drawing/sunkItem';
import type { Box, RoomManifest } from '#shared/rooms/manifest';
import type { PlanAssets } from './assets';
import { aside, type Context, intersect, mirror, type Picture } from './canvas';
import { patternColour } from './patternColour';
import { isSheer } from './sheer';

type Canvas = RoomManifest['canvas'];

/** Where a layer's picture lies in the room; null until it is loaded. */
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

/** What another colour of the layer can change; null if that is nothing. */
export function tintRegion(layer: DrawnLayer, canvas: Canvas, assets: PlanAssets): Box | null {
  const rect = layerRect(layer, canvas, assets);
  const mask = assets.masks.get(layer.frame.mask ?? '');
  if (!rect || !mask?.bounds) return null;
  const { width, height } = mask.picture;
  const [u, v, across, down] = mask.bounds;
  const look = layer.kind === 'item' && sinkLook(layer);
  const [x, y, w, h] = look ? sunkRect(rect, look) : rect;
  const [sx, sy] = [w / width, h / height];
  const left = isFlipped(layer) ? width - u - across : u;
  return [x + left * sx, y + v * sy, across * sx, down * sy];
}

const pieceAside = aside();
const tintAside = aside();

/** Draws a layer's picture into `rect`, in its colour or pattern; `clip` is all that is needed. */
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
  const put = (on: Context, image: Picture, how = on.globalCompositeOperation, box = rect) => {
    on.save();
    if (isFlipped(layer)) mirror(on, rect);
    on.globalCompositeOperation = how;
    on.drawImage(image, ...box);
    on.restore();
  };
  if (layer.kind === 'slot' && layer.box && component.fit === 'cover') {
    const size = [picture.width, picture.height] as const;
    ctx.drawImage(picture, ...coverCrop(size, [rect[2], rect[3]], component.focus), ...rect);
    return;
  }
  const mask = tint && frame.mask && masks.get(frame.mask);
  if (!mask) return put(ctx, picture);
  const shown = intersect(rect, clip);
  if (!shown) return;
  const pattern = patternColour(layer, rect, picture, mask, tiles, scale);
  const colour = (on: Context) => {
    on.fillStyle = tint;
    if (pattern) put(on, pattern.canvas, 'source-over', pattern.box);
    else on.fillRect(...rect);
  };
  if (!isSheer(picture, mask.picture)) {
    put(ctx, picture, 'source-over');
    ctx.save();
    ctx.globalCompositeOperation = 'multiply';
    tintAside(ctx, shown, scale, (coloured) => {
      colour(coloured);
      put(coloured, mask.picture, 'destination-in');
    });
    ctx.restore();
    return;
  }
  // What shows through it keeps its own colour. That takes several times as long.
  pieceAside(ctx, shown, scale, (piece) => {
    put(piece, picture, 'source-over');
    put(piece, mask.picture, 'destination-out');
    piece.globalCompositeOperation = 'lighter';
    tintAside(piece, shown, scale, (coloured) => {
      colour(coloured);
      put(coloured, picture, 'multiply');
      for (const outline of [picture, mask.picture]) put(coloured, outline, 'destination-in');
    });
  });
}
