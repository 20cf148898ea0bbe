import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';

const DRAWING = join(import.meta.dirname, '../../build/icon.svg');
const WINDOWS_SIZES = [16, 24, 32, 48, 64, 128, 256];
/** The name of each size in a Mac's icon file. */
const MAC_SIZES = {
  ic07: 128,
  ic08: 256,
  ic09: 512,
  ic10: 1024,
  ic11: 32,
  ic12: 64,
  ic13: 256,
  ic14: 512,
};

const drawing = await readFile(DRAWING);

/** Draws the program's icon as a PNG of this size. */
export const paint = (size: number): Buffer =>
  new Resvg(drawing, { fitTo: { mode: 'width', value: size } }).render().asPng();

/**
 * Draws `icon.ico` and `icon.icns` into a folder. Both formats are a list of pictures, followed by
 * the pictures.
 */
export async function drawIcons(folder: string): Promise<void> {
  const pictures = WINDOWS_SIZES.map(paint);
  const list = Buffer.alloc(6 + 16 * pictures.length);
  list.writeUInt16LE(1, 2);
  list.writeUInt16LE(pictures.length, 4);
  let offset = list.length;
  for (const [i, picture] of pictures.entries()) {
    const at = 6 + 16 * i;
    const side = (WINDOWS_SIZES[i] ?? 0) % 256; // 0 stands for 256
    list.writeUInt8(side, at);
    list.writeUInt8(side, at + 1);
    list.writeUInt16LE(1, at + 4);
    list.writeUInt16LE(32, at + 6);
    list.writeUInt32LE(picture.length, at + 8);
    list.writeUInt32LE(offset, at + 12);
    offset += picture.length;
  }

  const parts = Object.entries(MAC_SIZES).map(([name, size]) => part(name, paint(size)));
  await writeFile(join(folder, 'icon.ico'), Buffer.concat([list, ...pictures]));
  await writeFile(join(folder, 'icon.icns'), part('icns', Buffer.concat(parts)));
}

function part(name: string, content: Buffer): Buffer {
  const header = Buffer.alloc(8);
  header.write(name);
  header.writeUInt32BE(header.length + content.length, 4);
  return Buffer.concat([header, content]);
}
