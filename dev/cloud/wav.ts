/** The sound of a mono WAV file of 16 bits, such as espeak-ng and the program write. */
export function readWav(file: Uint8Array): { samples: Float32Array; sampleRate: number } {
  const bytes = Buffer.from(file);
  const data = bytes.indexOf('data');
  if (bytes.toString('latin1', 0, 4) !== 'RIFF' || data < 0) throw new Error('this is no WAV file');
  // A WAV that is still being written tells no length.
  const sound = bytes.subarray(data + 8);
  const samples = Float32Array.from({ length: Math.floor(sound.length / 2) }, (_, i) => {
    return sound.readInt16LE(i * 2) / 0x8000;
  });
  return { samples, sampleRate: bytes.readUInt32LE(24) };
}
