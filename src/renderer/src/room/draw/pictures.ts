import { LRUCache } from 'lru-cache';
import type { Box } from '#shared/rooms/manifest';
import { greyTileFromRgba } from '#shared/rooms/patterns/tiles';
import { copyOf, ctx2d, type Picture, readPixels } from './canvas';

/** Opaque where the tint applies, or where a window's glass is. */
export interface Mask {
  picture: Picture;
  /** What it covers, in its own pixels; null if that is nothing. */
  bounds: Box | null;
}

export interface GlowPicture {
  /** Only the lit part, so that light that moves costs little. */
  picture: Picture;
  /** Where that lies in the whole picture. */
  lit: Box;
  size: [width: number, height: number];
}

// Decoded pictures are large, so whoever needs one for longer has to hold it.
const loads = new LRUCache<string, Promise<unknown>>({
  max: 160,
  ttl: 60_000,
  ttlAutopurge: true,
});

/** Loads once what several rooms ask for; what failed is tried again. */
const remembered =
  <T>(kind: string, load: (url: string) => Promise<T>) =>
  (url: string): Promise<T> => {
    const key = `${kind}:${url}`;
    const known = loads.get(key) as Promise<T> | undefined;
    if (known) return known;
    const loading = load(url);
    loads.set(key, loading);
    loading.catch(() => {
      if (loads.peek(key) === loading) loads.delete(key);
    });
    return loading;
  };

export const loadRoomImage = remembered('img', async (url) => {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  return createImageBitmap(await response.blob());
});

/** The smallest box with every pixel that `isIn`, which gets the place of its values. */
export function pixelBounds(
  { width, height }: ImageData,
  isIn: (at: number) => boolean,
): Box | null {
  let [left, top, right, bottom] = [width, height, -1, -1];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if (!isIn(4 * (y * width + x))) continue;
      if (x < left) left = x;
      if (x > right) right = x;
      if (y < top) top = y;
      bottom = y;
    }
  }
  return right < 0 ? null : [left, top, right - left + 1, bottom - top + 1];
}

/** In the file, white is covered; black and what is transparent aren't. */
export const loadRoomMask = remembered('mask', async (url): Promise<Mask> => {
  const canvas = copyOf(await loadRoomImage(url));
  const pixels = readPixels(canvas);
  const { data } = pixels;
  const value = (at: number) => data[at] as number;
  for (let i = 0; i < data.length; i += 4) {
    const light = 0.299 * value(i) + 0.587 * value(i + 1) + 0.114 * value(i + 2);
    data[i + 3] = (light * value(i + 3)) / 255;
    data[i] = data[i + 1] = data[i + 2] = 255;
  }
  ctx2d(canvas).putImageData(pixels, 0, 0);
  const bounds = pixelBounds(pixels, (at) => value(at + 3) > 0);
  return { picture: canvas.transferToImageBitmap(), bounds };
});

/** Null if nothing of it is lit. */
export const loadRoomGlow = remembered('glow', async (url): Promise<GlowPicture | null> => {
  const whole = await loadRoomImage(url);
  const pixels = readPixels(copyOf(whole));
  const { data } = pixels;
  const value = (at: number) => data[at] as number;
  const lit = pixelBounds(
    pixels,
    (at) => value(at + 3) > 1 && value(at) + value(at + 1) + value(at + 2) > 3,
  );
  const size: GlowPicture['size'] = [whole.width, whole.height];
  return lit && { picture: copyOf(whole, lit).transferToImageBitmap(), lit, size };
});

/** The glow without its colour, to be given another. */
export const loadRoomGlowGrey = remembered('glowgrey', async (url): Promise<GlowPicture | null> => {
  const glow = await loadRoomGlow(url);
  if (!glow) return null;
  const canvas = copyOf(glow.picture);
  const pixels = readPixels(canvas);
  const { data } = pixels;
  const value = (at: number) => data[at] as number;
  for (let i = 0; i < data.length; i += 4)
    data[i] = data[i + 1] = data[i + 2] = Math.max(value(i), value(i + 1), value(i + 2));
  ctx2d(canvas).putImageData(pixels, 0, 0);
  return { ...glow, picture: canvas.transferToImageBitmap() };
});

export const loadPatternTileGrey = remembered('tile', async (url) => {
  const { data, width, height } = readPixels(copyOf(await loadRoomImage(url)));
  return greyTileFromRgba(data, width, height);
});
