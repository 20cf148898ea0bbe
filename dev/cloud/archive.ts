/// <reference path="./bzip2-wasm.d.ts" />
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import BZip2 from 'bzip2-wasm';
import load from 'bzip2-wasm/bzip2-1.0.8/bzip2.mjs';

/** Can't handle much more than 8 MB at a time. */
const packer = new BZip2();
// `packer.init()` uses the file's URL as a path, which fails on Windows and in "My folder".
const require = createRequire(import.meta.url);
// The library expects these two globals of a CommonJS module.
Object.assign(globalThis, { require, __dirname: import.meta.dirname });
const wasmBinary = await readFile(require.resolve('bzip2-wasm/bzip2-1.0.8/bzip2.wasm'));
packer.wasmModule = await load({ wasmBinary });

const BLOCK = 512;

/** Makes an entry of a tar archive. `type` 5 is a folder, and 0 a file. */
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

/** Joins entries into an archive. */
export const tar = (entries: Buffer[]) => Buffer.concat([...entries, Buffer.alloc(2 * BLOCK)]);

/** A lower level uses more blocks. */
export const bzip2 = (bytes: Uint8Array, level = 9): Buffer =>
  Buffer.from(packer.compress(bytes, level, bytes.length + 1024));
