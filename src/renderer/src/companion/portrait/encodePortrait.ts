import type { PictureUpload } from '#shared/ipc/companions';
import { t } from '../../i18n/lang';
import { toBase64 } from '../../link/base64';

/** The main process refuses larger pictures. */
const MAX_BYTES = 500 * 1024;
const SCALES = [1, 0.85, 0.7, 0.55, 0.42, 0.32, 0.24];
const TRANSPARENT = [
  ['image/png', 1],
  ...qualities('image/webp', 0.92, 0.85, 0.78, 0.7, 0.6, 0.5),
] as const;
const OPAQUE = qualities('image/jpeg', 0.92, 0.86, 0.8, 0.72, 0.64, 0.55, 0.45, 0.35);

function qualities(type: string, ...all: number[]) {
  return all.map((quality) => [type, quality] as const);
}

/** Returns the picture in the best quality that fits into a request. */
export async function encodePortrait(canvas: OffscreenCanvas): Promise<PictureUpload> {
  const encodings = isTransparent(canvas) ? TRANSPARENT : OPAQUE;
  for (const scale of SCALES) {
    const picture = shrink(canvas, scale);
    for (const [type, quality] of encodings) {
      const bytes = await picture.convertToBlob({ type, quality }).catch(() => {
        throw new Error(t('Could not encode the image.'));
      });
      if (bytes.size > MAX_BYTES) continue;
      // A browser that lacks an encoder returns another format.
      const format = bytes.type.slice('image/'.length) as PictureUpload['format'];
      return { bytesBase64: await toBase64(bytes), format };
    }
  }
  throw new Error(t('Could not get this image under 500KB. Try a simpler picture.'));
}

function isTransparent(canvas: OffscreenCanvas): boolean {
  const pixels = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height).data;
  return pixels?.some((value, i) => i % 4 === 3 && value < 255) ?? false;
}

function shrink(canvas: OffscreenCanvas, scale: number): OffscreenCanvas {
  if (scale === 1) return canvas;
  const [width, height] = [Math.round(canvas.width * scale), Math.round(canvas.height * scale)];
  const small = new OffscreenCanvas(width, height);
  const pen = small.getContext('2d');
  if (!pen) return canvas;
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(canvas, 0, 0, width, height);
  return small;
}
