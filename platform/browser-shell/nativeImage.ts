import { readFileSync } from 'node:fs';
import type { NativeImage, Size } from 'electron';
import { named } from './lacking';

const PNG = Buffer.from([0x89, 0x50, 0x4e, 0x47]);

/** Makes a picture from a PNG file. */
function fromPng(png: Buffer): NativeImage {
  const isPng = png.subarray(0, 4).equals(PNG);
  const size = isPng
    ? { width: png.readUInt32BE(16), height: png.readUInt32BE(20) }
    : { width: 0, height: 0 };
  return named('NativeImage', {
    getSize: () => size,
    isEmpty: () => !isPng,
    toPNG: () => png,
    toDataURL: () => `data:image/png;base64,${png.toString('base64')}`,
  } satisfies Partial<NativeImage>) as unknown as NativeImage;
}

/** Makes a picture with direct access to its pixels, for which a decoder has to be loaded. */
export async function fromScreenshot(png: Buffer): Promise<NativeImage> {
  const { decode } = await import('fast-png');
  const toBitmap = () => {
    const { data, channels, width, height } = decode(png);
    const pixels = Buffer.alloc(width * height * 4);
    for (let at = 0, from = 0; at < pixels.length; at += 4, from += channels) {
      const [red = 0, green = 0, blue = 0, alpha = 255] = data.subarray(from, from + channels);
      pixels.set([blue, green, red, alpha], at);
    }
    return pixels;
  };
  return Object.assign(fromPng(png), { toBitmap });
}

/** Makes a picture from pixels with blue, green, red and opacity. */
export async function fromPixels(
  { data, width, height }: Size & { data: Buffer },
  isOpaque = false,
): Promise<NativeImage> {
  const { encode } = await import('fast-png');
  const pixels = new Uint8Array(width * height * 4);
  for (let at = 0; at < pixels.length; at += 4) {
    const [blue = 0, green = 0, red = 0, alpha = 0] = data.subarray(at, at + 4);
    pixels.set([red, green, blue, isOpaque ? 255 : alpha], at);
  }
  return fromPng(Buffer.from(encode({ width, height, data: pixels, channels: 4 })));
}

function fromPath(path: string): NativeImage {
  try {
    return fromPng(readFileSync(path));
  } catch {
    return fromPng(Buffer.alloc(0));
  }
}

export const nativeImage = named('nativeImage', {
  createEmpty: () => fromPng(Buffer.alloc(0)),
  createFromPath: fromPath,
});
