const HEADER_BYTES = 44;
const LOUDEST = 0x7fff;

/** Encodes mono samples from -1 to 1 as a 16-bit WAV file. */
export function encodeWav(samples: Float32Array, sampleRate = 16_000): Uint8Array {
  const size = samples.length * 2;
  const wav = Buffer.alloc(HEADER_BYTES + size);
  wav.write('RIFF', 0);
  wav.writeUInt32LE(HEADER_BYTES - 8 + size, 4);
  wav.write('WAVEfmt ', 8);
  wav.writeUInt32LE(16, 16);
  wav.writeUInt16LE(1, 20); // uncompressed
  wav.writeUInt16LE(1, 22); // one channel
  wav.writeUInt32LE(sampleRate, 24);
  wav.writeUInt32LE(sampleRate * 2, 28);
  wav.writeUInt16LE(2, 32);
  wav.writeUInt16LE(16, 34);
  wav.write('data', 36);
  wav.writeUInt32LE(size, 40);
  for (const [i, sample] of samples.entries()) {
    const loudness = Math.max(-1, Math.min(1, sample)) || 0;
    wav.writeInt16LE(Math.round(loudness * LOUDEST), HEADER_BYTES + i * 2);
  }
  return wav;
}
