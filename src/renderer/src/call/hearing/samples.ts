/** One piece of sound of many. */
export function joinSamples(pieces: readonly Float32Array[]): Float32Array {
  const audio = new Float32Array(pieces.reduce((length, piece) => length + piece.length, 0));
  let at = 0;
  for (const piece of pieces) {
    audio.set(piece, at);
    at += piece.length;
  }
  return audio;
}
