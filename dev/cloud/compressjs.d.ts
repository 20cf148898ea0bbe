declare module 'compressjs' {
  const compressors: {
    Bzip2: { compressFile(input: Uint8Array, output?: undefined, level?: number): Uint8Array };
  };
  export default compressors;
}
