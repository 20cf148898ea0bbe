/// <reference path="./bzip2-wasm.d.ts" />
import BZip2 from 'bzip2-wasm';

/** It can't hold much more than 8 MB at a time. */
const packer = new BZip2();
await packer.init();

const BLOCK = 512;

/** An entry of a tar archive; `type` 5 is a folder, and 0 a file. */
export function tarEntry(name: string, content: Uint8Array | string = '', type = '0'): Buffer {
  const data = Buffer.from(content);
  const entry = Buffer.alloc(BLOCK + Math.ceil(data.length / BLOCK) * BLOCK);
  entry.write(name, 0, 100);
  entry.write(data.length.toString(8).padStart(11, '0'), 124);
  entry.write(type, 156);
  entry.write('ustar', 257);
  data.copy(entry, BLOCK);
  return entry;
}

/** The whole archive. */
export const tar = (entries: Buffer[]) => Buffer.concat([...entries, Buffer.alloc(2 * BLOCK)]);

/** The lower the level, the more blocks. */
export const bzip2 = (bytes: Uint8Array, level = 9): Buffer =>
  Buffer.from(packer.compress(bytes, level, bytes.length + 1024));
