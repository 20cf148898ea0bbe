import type { FrameBytes } from './stillness';

/**
 * Returns a frame at half its size; `null` for rare formats. Video frames have one colour for each
 * four pixels, so these become one pixel. This is five times as fast as the browser's scaling, with
 * slightly less accurate colours.
 */
export function halved({ format, width, height, bytes, planes }: FrameBytes): ImageData | null {
  const [luma, blue, red] = planes;
  if (!luma || !blue || (format !== 'I420' && format !== 'NV12')) return null;
  const step = format === 'NV12' ? 2 : 1;
  const redOffset = red?.offset ?? blue.offset + 1;
  const image = new ImageData(width >> 1, height >> 1);
  const { data } = image;
  const at = (index: number) => bytes[index] as number;
  for (let y = 0, target = 0; y < image.height; y++) {
    const above = luma.offset + 2 * y * luma.stride;
    const below = above + luma.stride;
    for (let x = 0; x < image.width; x++, target += 4) {
      const left = 2 * x;
      const sum = at(above + left) + at(above + left + 1) + at(below + left) + at(below + left + 1);
      const light = 1.164 * (sum / 4 - 16);
      const colour = y * blue.stride + x * step;
      const u = at(blue.offset + colour) - 128;
      const v = at(redOffset + colour) - 128;
      data[target] = light + 1.596 * v;
      data[target + 1] = light - 0.392 * u - 0.813 * v;
      data[target + 2] = light + 2.017 * u;
      data[target + 3] = 255;
    }
  }
  return image;
}
