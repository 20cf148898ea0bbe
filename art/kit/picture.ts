import { renderAsync } from '@resvg/resvg-js';
import sharp, { type Sharp } from 'sharp';
import { GOUACHE, type Medium, primer } from './paint';

export interface Frame {
  width: number;
  height: number;
  /** The upper left corner of the frame in the drawing, and the width that it shows. */
  view: { x: number; y: number; width: number };
}

/** The extra space around the frame. Filters fail on shapes that reach beyond the paper. */
const MARGIN = 430;

/** Renders a drawing. One without filters needs no margin. */
export async function render(
  drawing: string,
  frame: Frame,
  medium: Medium = GOUACHE,
  around = MARGIN,
): Promise<Sharp> {
  const { width, height, view } = frame;
  const scale = width / view.width;
  const margin = Math.round(around * scale);
  const [left, top] = [view.x - margin / scale, view.y - margin / scale];
  const [wide, high] = [width + 2 * margin, height + 2 * margin];
  const image = await renderAsync(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${wide}" height="${high}" viewBox="${left} ${top} ${wide / scale} ${high / scale}"><defs>${primer(medium)}</defs>${drawing}</svg>`,
    { font: { loadSystemFonts: false } },
  );
  const raw = {
    width: image.width,
    height: image.height,
    channels: 4,
    premultiplied: true,
  } as const;
  return sharp(image.pixels, { raw }).extract({ left: margin, top: margin, width, height });
}

/** Returns a layer with soft edges that turns the first picture into the second. */
export async function difference(first: Sharp, second: Sharp): Promise<Sharp> {
  const pixels = (each: Sharp) => each.removeAlpha().raw().toBuffer({ resolveWithObject: true });
  const [before, after] = await Promise.all([pixels(first), pixels(second)]);
  const { width, height } = after.info;
  const changed = Uint8Array.from({ length: width * height }, (_, i) =>
    [0, 1, 2].some((channel) => before.data[3 * i + channel] !== after.data[3 * i + channel])
      ? 255
      : 0,
  );
  const mask = await sharp(changed, { raw: { width, height, channels: 1 } })
    .blur(5)
    .linear(12)
    .extractChannel(0)
    .raw()
    .toBuffer();
  const raw = { width, height, channels: 3 } as const;
  return sharp(after.data, { raw }).joinChannel(mask, { raw: { width, height, channels: 1 } });
}
