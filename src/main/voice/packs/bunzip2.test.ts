import { expect, test } from 'vitest';
import { bzip2 } from '../../../../dev/cloud/archive';
import { bunzip2 } from './bunzip2';

const text = Buffer.from('She sells sea shells.');
const file = bzip2(text);

/** Returns a copy of the file with some bytes changed. */
const withBytes = (at: number, ...bytes: number[]) => {
  const copy = Buffer.from(file);
  copy.set(bytes, at);
  return copy;
};

test('a file of many blocks is unpacked unchanged', () => {
  // Long runs, every byte, and words: more than a block of the lowest level holds.
  const content = Buffer.concat([
    Buffer.alloc(300_000, 7),
    Buffer.from(Array.from({ length: 60_000 }, (_, i) => (i * i) >> 3)),
    Buffer.from('all work and no play '.repeat(5000)),
  ]);
  const packed = bzip2(content, 1);
  expect(Buffer.compare(bunzip2(packed), content)).toBe(0);
  expect(bunzip2(bzip2(Buffer.alloc(0)))).toHaveLength(0);
});

test('data after the first stream is ignored', () => {
  expect(bunzip2(Buffer.concat([file, file, Buffer.alloc(1000)]))).toEqual(new Uint8Array(text));
});

test.each([
  ['bad magic', withBytes(0, 0)],
  ['bad block size', withBytes(3, 0x30)],
  ['bad block magic', withBytes(4, 0)],
  ['block CRC mismatch', withBytes(10, 0)],
  ['randomized blocks are not supported', withBytes(14, 0xff)],
  ['unexpected end of stream', file.subarray(0, 30)],
])('a damaged file is refused: %s', (fault, damaged) => {
  expect(() => bunzip2(damaged)).toThrow(`bzip2: ${fault}`);
});

test('a changed byte is detected, or doesn’t affect the content', () => {
  for (let at = 0; at < file.length - 1; at++) {
    let content: Uint8Array;
    try {
      content = bunzip2(withBytes(at, (file[at] ?? 0) ^ 0x10));
    } catch {
      continue;
    }
    // The changed byte is in a table that such a short text doesn't use.
    expect(content, `byte ${at}`).toEqual(new Uint8Array(text));
  }
});
