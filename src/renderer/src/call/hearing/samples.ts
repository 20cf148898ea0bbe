/** Joins pieces of sound into one. */
export function joinSamples(pieces: readonly Float32Array[]): Float32Array {
  const audio = new Float32Array(pieces.reduce((length, piece) => length + piece.length, 0));
  let offset = 0;
  for (const piece of pieces) {
    audio.set(piece, offset);
    offset += piece.length;
  }
  return audio;
}
