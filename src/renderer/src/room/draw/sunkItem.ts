import type { ItemLayer } from '#shared/rooms/drawing/plan';
import { baseSpan, contactShadow, type SinkLook, sunkRect } from '#shared/rooms/drawing/sunkItem';
import type { Box } from '#shared/rooms/manifest';
import type { PlanAssets } from './assets';
import { type Context, ctx2d, makeCanvas, type Picture, readPixels, sheetDrawer } from './canvas';
import { drawPiece } from './piece';

/** The maximum number of pixels in a transparency map. */
const MAP_MAX_PX = 250_000;
const SHADOW = '58 44 40';

const maps = new WeakMap<Picture, ImageData>();

/** Returns a small copy of the picture, in which its outline is found quickly. */
function alphaMapOf(picture: Picture) {
  const known = maps.get(picture);
  if (known) return known;
  const { width, height } = picture;
  const scale = Math.min(1, Math.sqrt(MAP_MAX_PX / (width * height)));
  const canvas = makeCanvas(width * scale, height * scale);
  ctx2d(canvas, { willReadFrequently: true }).drawImage(picture, 0, 0, canvas.width, canvas.height);
  const map = readPixels(canvas);
  maps.set(picture, map);
  return map;
}

const onSunkSheet = sheetDrawer();

/** Draws an item that has sunk into a cushion or a bed, with its shadow. */
export function drawSunk(
  ctx: Context,
  layer: ItemLayer,
  sink: SinkLook,
  picture: Picture,
  at: Box,
  assets: PlanAssets,
  scale: number,
) {
  const rect = sunkRect(at, sink);
  const { width, height, data } = alphaMapOf(picture);
  const alphaAt = (u: number, v: number) => data[4 * (v * width + u) + 3] ?? 0;
  const base = baseSpan(layer, sink, [width, height], rect, alphaAt);
  const { cx, cy, rx, ry, alpha } = contactShadow(layer, sink, base, rect[2]);
  ctx.save();
  ctx.translate(cx, cy);
  ctx.scale(1, ry / rx);
  const shadow = ctx.createRadialGradient(0, 0, 0, 0, 0, rx);
  shadow.addColorStop(0, `rgb(${SHADOW} / ${alpha})`);
  shadow.addColorStop(0.55, `rgb(${SHADOW} / ${alpha * 0.55})`);
  shadow.addColorStop(1, `rgb(${SHADOW} / 0)`);
  ctx.fillStyle = shadow;
  ctx.fillRect(-rx, -rx, 2 * rx, 2 * rx);
  ctx.restore();

  onSunkSheet(ctx, rect, scale, (sheet) => {
    drawPiece(sheet, layer, picture, rect, assets, scale);
    const [x, y, w, h] = rect;
    const fade = sheet.createLinearGradient(0, sink.fadeTop, 0, sink.fadeEnd);
    fade.addColorStop(0, 'transparent');
    fade.addColorStop(1, 'black');
    sheet.globalCompositeOperation = 'destination-out';
    sheet.fillStyle = fade;
    sheet.fillRect(x, sink.fadeTop, w, y + h + 1 - sink.fadeTop);
  });
}
