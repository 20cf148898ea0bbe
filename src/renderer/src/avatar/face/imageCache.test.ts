/*
 * Checks that the picture cache shares loads, retries failures, evicts by last use and stays empty
 * once disposed. Decoding is stubbed with pictures of 10 by 10 pixels.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { FaceImageCache } from './imageCache';

const close = vi.fn();
beforeEach(() => {
  close.mockClear();
  vi.stubGlobal('createImageBitmap', async () => ({ width: 10, height: 10, close }));
});

/**
 * 400 bytes, the size that the cache counts for one stubbed picture.
 */
const BYTES = 10 * 10 * 4;

test('loads a picture once, and tries again after a failure', async () => {
  const file = vi.fn(async () => new Blob()).mockRejectedValueOnce(new Error('busy'));
  const images = new FaceImageCache({ file });
  // Both calls share one request, which fails. The next load succeeds and the last finds the
  // picture, hence two requests in total.
  await Promise.all([images.load(['a.png']), images.load(['a.png'])]);
  expect(images.has('a.png')).toBe(false);
  await images.load(['a.png']);
  await images.load(['a.png']);
  expect(images.has('a.png')).toBe(true);
  expect(file).toHaveBeenCalledTimes(2);
});

test('drops the pictures unused for longest, but keeps those that are needed', async () => {
  const images = new FaceImageCache({ file: async () => new Blob() }, 2 * BYTES);
  await images.load(['a.png', 'b.png', 'c.png', 'd.png']);
  // Moves b to the end, so the order is a, c, d, b. Trimming skips a, then drops c and d, after
  // which 800 bytes fit.
  images.get('b.png');
  images.trim(new Set(['a.png']));
  expect(['a.png', 'b.png', 'c.png', 'd.png'].filter((it) => images.has(it))).toEqual([
    'a.png',
    'b.png',
  ]);
  expect(close).toHaveBeenCalledTimes(2);
});

test('keeps no picture that loads after the cache was disposed', async () => {
  const images = new FaceImageCache({ file: async () => new Blob() });
  // Not awaited, so that the cache is disposed while the file is still on its way.
  const loading = images.load(['a.png']);
  images.dispose();
  await loading;
  expect(images.has('a.png')).toBe(false);
});
