/** Reads a 16-bit mono WAV file, such as espeak-ng and the program write. */
export function readWav(file: Uint8Array): { samples: Float32Array; sampleRate: number } {
  const bytes = Buffer.from(file);
  const data = bytes.indexOf('data');
  if (bytes.toString('latin1', 0, 4) !== 'RIFF' || data < 0) throw new Error('this is no WAV file');
  // Don't rely on the length in the header: it is missing while the file is being written.
  const sound = bytes.subarray(data + 8);
  const samples = Float32Array.from({ length: Math.floor(sound.length / 2) }, (_, i) => {
    return sound.readInt16LE(i * 2) / 0x8000;
  });
  return { samples, sampleRate: bytes.readUInt32LE(24) };
}

/** Writes mono samples from -1 to 1 as a 16-bit WAV file. */
export function writeWav(samples: Float32Array, sampleRate: number): Uint8Array {
  const sound = Buffer.from(Int16Array.from(samples, (sample) => sample * 0x7fff).buffer);
  const header = Buffer.from(
    'RIFF\0\0\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0........\x02\0\x10\0data....',
  );
  header.writeUInt32LE(36 + sound.length, 4);
  header.writeUInt32LE(sampleRate, 24);
  header.writeUInt32LE(sampleRate * 2, 28);
  header.writeUInt32LE(sound.length, 40);
  return Buffer.concat([header, sound]);
}
