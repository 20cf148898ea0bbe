import type { FrameBytes } from './stillness';

/**
 * A frame at half its size; null for one in a format that is rare here. Cameras and captures keep
 * one colour for four pixels, so that each of these becomes one. The browser's own way takes five
 * times as long, for colours that are a little truer.
 */
export function halved({ format, width, height, bytes, planes }: FrameBytes): ImageData | null {
  const [luma, blue, red] = planes;
  if (!luma || !blue || (format !== 'I420' && format !== 'NV12')) return null;
  const step = format === 'NV12' ? 2 : 1;
  const redOffset = red?.offset ?? blue.offset + 1;
  const image = new ImageData(width >> 1, height >> 1);
  const { data } = image;
  const at = (index: number) => bytes[index] as number;
  for (let y = 0, to = 0; y < image.height; y++) {
    const above = luma.offset + 2 * y * luma.stride;
    const below = above + luma.stride;
    for (let x = 0; x < image.width; x++, to += 4) {
      const left = 2 * x;
      const sum = at(above + left) + at(above + left + 1) + at(below + left) + at(below + left + 1);
      const light = 1.164 * (sum / 4 - 16);
      const colour = y * blue.stride + x * step;
      const u = at(blue.offset + colour) - 128;
      const v = at(redOffset + colour) - 128;
      data[to] = light + 1.596 * v;
      data[to + 1] = light - 0.392 * u - 0.813 * v;
      data[to + 2] = light + 2.017 * u;
      data[to + 3] = 255;
    }
  }
  return image;
}
