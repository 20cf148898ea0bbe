import { LRUCache } from 'lru-cache';
import type { Box } from '#shared/rooms/manifest';
import { greyTileFromRgba } from '#shared/rooms/patterns/tiles';
import { copyOf, ctx2d, type Picture, readPixels } from './canvas';

/** A mask that is opaque where the tint applies or where a window has glass. */
export interface Mask {
  picture: Picture;
  /** The covered area, in the mask's own pixels; `null` if it is empty. */
  bounds: Box | null;
}

export interface GlowPicture {
  /** Only the lit part, to draw moving lights faster. */
  picture: Picture;
  /** The position of that part in the whole picture. */
  lit: Box;
  size: [width: number, height: number];
}

// Decoded pictures are large, so they leave this cache after a minute. Keep a reference to those in
// use.
const loads = new LRUCache<string, Promise<unknown>>({
  max: 160,
  ttl: 60_000,
  ttlAutopurge: true,
});

/** Wraps a loader, so that each file is loaded once. Failures are tried again. */
const cachedLoader =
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

export const loadRoomImage = cachedLoader('img', async (url) => {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  return createImageBitmap(await response.blob());
});

/**
 * Returns the smallest box with all pixels for which `isIn` returns `true`. It gets the index of
 * the pixel's data.
 */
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

/** Loads a mask. White areas of the file are covered, black and transparent ones aren't. */
export const loadRoomMask = cachedLoader('mask', async (url): Promise<Mask> => {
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

/** Loads a light; `null` if nothing in the picture is lit. */
export const loadRoomGlow = cachedLoader('glow', async (url): Promise<GlowPicture | null> => {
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

/** Loads a light in grey, to give it another colour. */
export const loadRoomGlowGrey = cachedLoader(
  'glowgrey',
  async (url): Promise<GlowPicture | null> => {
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
  },
);

export const loadPatternTileGrey = cachedLoader('tile', async (url) => {
  const { data, width, height } = readPixels(copyOf(await loadRoomImage(url)));
  return greyTileFromRgba(data, width, height);
});
