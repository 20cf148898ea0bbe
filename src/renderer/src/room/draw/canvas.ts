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

const READ = { willReadFrequently: true };

/** The picture on a canvas whose pixels can be read and written. */
export function copyOf(
  picture: Picture,
  [x, y, w, h]: Box = [0, 0, picture.width, picture.height],
) {
  const canvas = makeCanvas(w, h);
  ctx2d(canvas, READ).drawImage(picture, x, y, w, h, 0, 0, canvas.width, canvas.height);
  return canvas;
}

export const readPixels = (canvas: Canvas) =>
  ctx2d(canvas, READ).getImageData(0, 0, canvas.width, canvas.height);

const ids = new WeakMap<Picture, number>();
let lastId = 0;

/** A number that stands for the picture in the keys of caches. */
export function pictureId(picture: Picture) {
  const id = ids.get(picture) ?? ++lastId;
  ids.set(picture, id);
  return id;
}

/** Lets whatever is drawn next swap left and right within the box. */
export function mirror(ctx: Context, [x, , width]: Box) {
  ctx.translate(2 * x + width, 0);
  ctx.scale(-1, 1);
}

/** What both boxes cover; null if they don't meet. */
export function intersect([ax, ay, aw, ah]: Box, [bx, by, bw, bh]: Box): Box | null {
  const [x, y] = [Math.max(ax, bx), Math.max(ay, by)];
  const [w, h] = [Math.min(ax + aw, bx + bw) - x, Math.min(ay + ah, by + bh) - y];
  return w > 0 && h > 0 ? [x, y, w, h] : null;
}

/** What both boxes lie in. */
export function around([ax, ay, aw, ah]: Box, [bx, by, bw, bh]: Box): Box {
  const [x, y] = [Math.min(ax, bx), Math.min(ay, by)];
  return [x, y, Math.max(ax + aw, bx + bw) - x, Math.max(ay + ah, by + bh) - y];
}

/** The box in whole pixels, at `scale` pixels for one of the room. */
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
 * Draws what fills a box on a sheet of its own, where blending touches nothing else, and then puts
 * it onto `ctx`. Both have `scale` pixels for one of the room.
 */
export function aside() {
  let sheet: Canvas | undefined;
  return (ctx: Context, box: Box, scale: number, draw: (sheet: Context) => void) => {
    const [left, top, width, height] = pixelBox(box, scale);
    // A sheet that is larger than it need be would be copied as a whole each time.
    if (sheet?.width !== width || sheet.height !== height) sheet = makeCanvas(width, height);
    const own = ctx2d(sheet);
    own.reset();
    own.setTransform(scale, 0, 0, scale, -left, -top);
    draw(own);
    ctx.drawImage(sheet, left / scale, top / scale, width / scale, height / scale);
  };
}
