import type { BitReader } from './bitReader';

const LONGEST = 20;

/** Reads the symbols of a canonical Huffman code, given the length of each symbol's code. */
export function huffmanCode(lengths: number[]): (bits: BitReader) => number {
  const counts = new Int32Array(LONGEST + 1);
  for (const length of lengths) counts[length] = at(counts, length) + 1;
  const symbols = [...lengths.keys()].sort((a, b) => at(lengths, a) - at(lengths, b));
  const shortest = Math.min(...lengths);
  const longest = Math.max(...lengths);

  // For each length: its first code, and the distance from a code to its index in `symbols`.
  const first = new Int32Array(LONGEST + 1);
  const offset = new Int32Array(LONGEST + 1);
  for (let length = shortest, code = 0, place = 0; length <= longest; length++) {
    first[length] = code;
    offset[length] = place - code;
    place += at(counts, length);
    code = (code + at(counts, length)) << 1;
  }

  return (bits) => {
    let code = bits.read(shortest);
    for (let length = shortest; length <= longest; length++) {
      if (code - at(first, length) < at(counts, length))
        return at(symbols, code + at(offset, length));
      if (length < longest) code = (code << 1) | bits.read(1);
    }
    throw new Error('bzip2: bad huffman code');
  };
}

/** Returns an element that is known to exist. */
const at = (list: ArrayLike<number>, index: number) => list[index] as number;
