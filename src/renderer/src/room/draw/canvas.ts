import type { Box } from '#shared/rooms/manifest';

export type Canvas = OffscreenCanvas;
export type Picture = ImageBitmap | Canvas;
export type Context = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;

export const makeCanvas = (width: number, height: number): Canvas =>
  new OffscreenCanvas(Math.max(1, Math.round(width)), Math.max(1, Math.round(height)));

export function ctx2d(
  canvas: HTMLCanvasElement | Canvas,
  options?: CanvasRenderingContext2DSettings,
): Context {
  const ctx = canvas.getContext('2d', options) as Context | null;
  if (!ctx) throw new Error('2d canvas unavailable');
  return ctx;
}

const READABLE = { willReadFrequently: true };

/** Copies a picture to a canvas whose pixels can be read and written. */
export function copyOf(
  picture: Picture,
  [x, y, w, h]: Box = [0, 0, picture.width, picture.height],
) {
  const canvas = makeCanvas(w, h);
  ctx2d(canvas, READABLE).drawImage(picture, x, y, w, h, 0, 0, canvas.width, canvas.height);
  return canvas;
}

export const readPixels = (canvas: Canvas) =>
  ctx2d(canvas, READABLE).getImageData(0, 0, canvas.width, canvas.height);

const ids = new WeakMap<Picture, number>();
let lastId = 0;

/** Returns a number that identifies the picture in cache keys. */
export function pictureId(picture: Picture) {
  const id = ids.get(picture) ?? ++lastId;
  ids.set(picture, id);
  return id;
}

/** Mirrors everything that is drawn next within the box. */
export function mirror(ctx: Context, [x, , width]: Box) {
  ctx.translate(2 * x + width, 0);
  ctx.scale(-1, 1);
}

/** Returns the overlap of two boxes; `null` if there is none. */
export function intersect([ax, ay, aw, ah]: Box, [bx, by, bw, bh]: Box): Box | null {
  const [x, y] = [Math.max(ax, bx), Math.max(ay, by)];
  const [w, h] = [Math.min(ax + aw, bx + bw) - x, Math.min(ay + ah, by + bh) - y];
  return w > 0 && h > 0 ? [x, y, w, h] : null;
}

/** Returns the smallest box that contains both. */
export function around([ax, ay, aw, ah]: Box, [bx, by, bw, bh]: Box): Box {
  const [x, y] = [Math.min(ax, bx), Math.min(ay, by)];
  return [x, y, Math.max(ax + aw, bx + bw) - x, Math.max(ay + ah, by + bh) - y];
}

/** Converts a box to whole pixels, at `scale` pixels for one of the room. */
export function pixelBox([x, y, w, h]: Box, scale: number): Box {
  const [left, top] = [Math.floor(x * scale), Math.floor(y * scale)];
  return [
    left,
    top,
    Math.max(1, Math.ceil((x + w) * scale) - left),
    Math.max(1, Math.ceil((y + h) * scale) - top),
  ];
}

/**
 * Returns a function that draws on a separate sheet and copies the result to `ctx`. Blending on the
 * sheet doesn't affect the rest. Both have `scale` pixels for one of the room.
 */
export function sheetDrawer() {
  let sheet: Canvas | undefined;
  return (ctx: Context, box: Box, scale: number, draw: (sheet: Context) => void) => {
    const [left, top, width, height] = pixelBox(box, scale);
    // Use the exact size: the whole sheet is copied each time.
    if (sheet?.width !== width || sheet.height !== height) sheet = makeCanvas(width, height);
    const sheetContext = ctx2d(sheet);
    sheetContext.reset();
    sheetContext.setTransform(scale, 0, 0, scale, -left, -top);
    draw(sheetContext);
    ctx.drawImage(sheet, left / scale, top / scale, width / scale, height / scale);
  };
}
