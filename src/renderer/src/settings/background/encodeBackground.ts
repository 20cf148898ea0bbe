import type { PictureUpload } from '#shared/ipc/companions';
import { t } from '../../i18n/lang';
import { toBase64 } from '../../link/base64';

/** Well below the main process's limit. */
const MAX_BYTES = 3 * 1024 * 1024;
const MAX_DIM = 2560;
const SCALES = [1, 0.8, 0.6, 0.45];
const ENCODINGS = [
  ...[0.88, 0.78, 0.66].map((quality) => ({ type: 'image/webp', quality })),
  ...[0.85, 0.72, 0.6].map((quality) => ({ type: 'image/jpeg', quality })),
];

/** Returns the size in which to draw a picture, multiplied by `scale`. */
export function fitBackground({ width, height }: { width: number; height: number }, scale = 1) {
  const factor = Math.min(1, MAX_DIM / Math.max(width, height)) * scale;
  const side = (length: number) => Math.max(1, Math.round(length * factor));
  return { width: side(width), height: side(height) };
}

/** Returns the best version within the size limit, or the smallest one if none fits. */
export async function encodeBackground(image: ImageBitmap): Promise<PictureUpload> {
  let smallest: Blob | null = null;
  for (const scale of SCALES) {
    const canvas = draw(image, scale);
    for (const encoding of ENCODINGS) {
      const bytes = await canvas.convertToBlob(encoding).catch(() => null);
      if (!bytes) continue;
      if (bytes.size <= MAX_BYTES) return toUpload(bytes);
      if (!smallest || bytes.size < smallest.size) smallest = bytes;
    }
  }
  if (!smallest) throw new Error(t('Could not encode the image.'));
  return toUpload(smallest);
}

function draw(image: ImageBitmap, scale: number): OffscreenCanvas {
  const { width, height } = fitBackground(image, scale);
  const canvas = new OffscreenCanvas(width, height);
  const pen = canvas.getContext('2d');
  if (pen) {
    pen.imageSmoothingQuality = 'high';
    pen.drawImage(image, 0, 0, width, height);
  }
  return canvas;
}

const toUpload = async (bytes: Blob): Promise<PictureUpload> => ({
  bytesBase64: await toBase64(bytes),
  // A browser that lacks an encoder returns another format.
  format: bytes.type.slice('image/'.length) as PictureUpload['format'],
});
