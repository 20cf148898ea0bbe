import { readFile } from 'node:fs/promises';
import type { Arrival } from '../../body';

/** The bytes of each pixel are red, green, blue and an unused one. */
interface Pixels {
  data: Uint8ClampedArray;
  width: number;
  height: number;
}

interface Library {
  init(options: { wasmBinary: Uint8Array }): Promise<void>;
  default(pixels: Pixels, options: object): Promise<ArrayBuffer>;
}

/** Slower settings gain nothing for small pictures. Thin lines need full colour. */
const OPTIONS = {
  quality: 85,
  baseline: true,
  progressive: false,
  auto_subsample: false,
  chroma_subsample: 1,
};

/** Returns a function that encodes JPEGs. The first call loads its library. */
export function jpegEncoder(load: Arrival['load']): (pixels: Pixels) => Promise<Buffer> {
  const begin = async () => {
    const library = load('@jsquash/jpeg/encode.js') as Library;
    const codec = load.resolve('@jsquash/jpeg/codec/enc/mozjpeg_enc.wasm');
    await library.init({ wasmBinary: await readFile(codec) });
    return library;
  };
  let library: Promise<Library> | undefined;
  return async (pixels) => {
    library ??= begin();
    return Buffer.from(await (await library).default(pixels, OPTIONS));
  };
}
