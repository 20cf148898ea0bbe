import { builtInPicture } from '../components/builtInPicture';
import { drawFace } from '../components/pixelFace';

const CELL = 8;
const drawn = new Map<string, string>();

/**
 * Returns a companion's small face as an image URL. Cached, because long chats show it hundreds of
 * times.
 */
export function faceImage(seed: string): string {
  const known = drawn.get(seed) ?? builtInPicture(seed, '-small');
  if (known) return known;
  const rows = drawFace(seed);
  const width = rows[0]?.length ?? 0;
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = width * CELL;
  const pen = canvas.getContext('2d');
  // Cut off the wall above the head, to make it square.
  for (const [y, row] of rows.slice(-width).entries()) {
    for (const [x, color] of row.entries()) {
      if (!pen) continue;
      pen.fillStyle = color;
      pen.fillRect(x * CELL, y * CELL, CELL, CELL);
    }
  }
  const image = canvas.toDataURL();
  drawn.set(seed, image);
  return image;
}
