declare module 'compressjs' {
  export const Bzip2: {
    compressFile(input: Uint8Array, output?: undefined, level?: number): Uint8Array;
  };
}
