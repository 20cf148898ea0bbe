import { CodedError } from '#shared/codedError';
import { sniffAvatarImage } from '../service/imageFacts';

export const PORTRAIT_MAX_BYTES = 512_000;
export const PORTRAIT_MAX_DIM = 1024;
const MIN_BYTES = 24;
/** The end of a PNG's first chunk, which has its size. */
const IHDR_END = 29;

const startsWith = (bytes: Buffer, text: string, at = 0) =>
  bytes.toString('latin1', at, at + text.length) === text;

interface PictureLimits {
  /** How its error codes begin. */
  kind: 'PORTRAIT' | 'BACKGROUND';
  maxBytes: number;
  /** The longest side of a PNG. Other formats aren't measured. */
  maxDim: number;
}

/** Throws unless the image is a PNG, JPEG or WebP that isn't too large. */
export const validatePortrait = (image: Uint8Array) =>
  validatePicture(image, {
    kind: 'PORTRAIT',
    maxBytes: PORTRAIT_MAX_BYTES,
    maxDim: PORTRAIT_MAX_DIM,
  });

export function validatePicture(
  image: Uint8Array,
  { kind, maxBytes, maxDim }: PictureLimits,
): { format: 'png' | 'jpeg' | 'webp' } {
  const refusal = (why: Uppercase<string>, detail?: string) =>
    new CodedError(`${kind}_${why}` as Uppercase<string>, detail);
  if (image.length > maxBytes) throw refusal('TOO_LARGE', `${image.length} > ${maxBytes}`);
  if (image.length < MIN_BYTES) throw refusal('TOO_SHORT');
  const format = sniffAvatarImage(image);
  if (!format) throw refusal('BAD_MAGIC', 'must be PNG, JPEG, or WebP');
  if (format === 'png') {
    const { width, height } = parsePngIhdr(
      Buffer.from(image.buffer, image.byteOffset, image.byteLength),
    );
    if (Math.max(width, height) > maxDim) {
      throw refusal('TOO_LARGE_DIM', `${width}x${height} > ${maxDim}`);
    }
  }
  return { format };
}

/** Returns a PNG's size from its header. Throws if it isn't a PNG. */
export function parsePngIhdr(bytes: Buffer): { width: number; height: number } {
  if (bytes.length < IHDR_END) {
    throw new Error(
      `parsePngIhdr: buffer too short (${bytes.length} bytes) to contain PNG signature + IHDR`,
    );
  }
  if (!startsWith(bytes, '\x89PNG\r\n\x1a\n')) {
    throw new Error('parsePngIhdr: not a PNG (signature mismatch)');
  }
  const length = bytes.readUInt32BE(8);
  if (length !== 13) {
    throw new Error(`parsePngIhdr: first chunk has length ${length}, expected 13 for IHDR`);
  }
  if (!startsWith(bytes, 'IHDR', 12)) {
    const type = bytes.toString('latin1', 12, 16);
    throw new Error(`parsePngIhdr: first chunk type is '${type}', expected 'IHDR'`);
  }
  return { width: bytes.readUInt32BE(16), height: bytes.readUInt32BE(20) };
}
