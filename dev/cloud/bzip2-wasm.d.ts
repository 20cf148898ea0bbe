declare module 'bzip2-wasm' {
  export default class BZip2 {
    wasmModule: object;
    compress(bytes: Uint8Array, level: number, room: number): Uint8Array;
  }
}

declare module 'bzip2-wasm/bzip2-1.0.8/bzip2.mjs' {
  export default function load(options: { wasmBinary: Uint8Array }): Promise<object>;
}
