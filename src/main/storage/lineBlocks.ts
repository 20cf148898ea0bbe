import type { FileHandle } from 'node:fs/promises';

const BLOCK_BYTES = 32 * 1024;
const LINE_BREAK = 0x0a;

/** Whole lines, and their position in the file. */
export interface LineBlock {
  bytes: Buffer;
  start: number;
}

/**
 * Reads the lines between `from` and `end`, last block first. So the end of a long file is quick to
 * read. Both positions must be at the start of a line. Lines within a block keep their order.
 */
export async function* lineBlocksBefore(
  file: FileHandle,
  end: number,
  from = 0,
): AsyncGenerator<LineBlock> {
  let cutOff: Buffer = Buffer.alloc(0);
  for (let position = end; position > from; ) {
    // Align blocks to fixed positions. A line longer than a block takes several.
    const size = Math.max(position % BLOCK_BYTES || BLOCK_BYTES, cutOff.length);
    const start = Math.max(from, position - size);
    const read = await readAt(file, start, position - start);
    const bytes = cutOff.length > 0 ? Buffer.concat([read, cutOff]) : read;
    const lineBreak = bytes.indexOf(LINE_BREAK);
    const cut = start === from ? 0 : lineBreak < 0 ? bytes.length : lineBreak + 1;
    if (cut < bytes.length) yield { bytes: bytes.subarray(cut), start: start + cut };
    cutOff = bytes.subarray(0, cut);
    position = start;
  }
}

/** Reads the lines from `from` to the end of the file. `from` must be at the start of a line. */
export async function* lineBlocksFrom(file: FileHandle, from: number): AsyncGenerator<LineBlock> {
  let cutOff = Buffer.alloc(0);
  for (let position = from; ; ) {
    const read = await readAt(file, position, Math.max(BLOCK_BYTES, cutOff.length));
    const bytes = Buffer.concat([cutOff, read]);
    const atEnd = read.length === 0;
    const cut = atEnd ? bytes.length : bytes.lastIndexOf(LINE_BREAK) + 1;
    if (cut > 0) yield { bytes: bytes.subarray(0, cut), start: position - cutOff.length };
    if (atEnd) return;
    cutOff = bytes.subarray(cut);
    position += read.length;
  }
}

async function readAt(file: FileHandle, position: number, size: number): Promise<Buffer> {
  const { buffer, bytesRead } = await file.read(Buffer.allocUnsafe(size), 0, size, position);
  return buffer.subarray(0, bytesRead);
}
