import { PORTRAIT_MAX_BYTES, PORTRAIT_MAX_DIM, parsePngIhdr } from '../portraitCheck';
import { loadSharp } from './sharp';

const SIDES = [1024, 896, 768, 640, 512];

/** Converts a drawn picture into a PNG that is small enough for a portrait. */
export async function toCompliantPortraitPng(bytes: Buffer): Promise<Buffer> {
  if (isCompliant(bytes)) return bytes;
  const sharp = await loadSharp();
  if (!sharp) {
    throw new Error('the portrait exceeds the limits and image processing is unavailable');
  }
  const within = (side: number) =>
    sharp(bytes).resize(side, side, { fit: 'inside', withoutEnlargement: true });
  for (const side of SIDES) {
    const png = await within(side)
      .png({ palette: true, compressionLevel: 9, quality: 90 })
      .toBuffer();
    if (png.length <= PORTRAIT_MAX_BYTES) return png;
  }
  return within(512)
    .png({ palette: true, colours: 128, compressionLevel: 9, quality: 70 })
    .toBuffer();
}

function isCompliant(bytes: Buffer): boolean {
  try {
    const { width, height } = parsePngIhdr(bytes);
    return bytes.length <= PORTRAIT_MAX_BYTES && Math.max(width, height) <= PORTRAIT_MAX_DIM;
  } catch {
    return false;
  }
}
