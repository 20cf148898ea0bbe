import { CodedError } from '#shared/codedError';

const MAX_BYTES = 512_000;
const MAX_PIXELS = 1024;
/** As far as a PNG's width and height. */
const HEADER_BYTES = 24;

/** Throws unless the bytes can be shown as a portrait: a PNG, JPEG or WebP of moderate size. */
export function validatePortrait(image: Uint8Array): void {
  const bytes = Buffer.from(image.buffer, image.byteOffset, image.byteLength);
  if (bytes.length > MAX_BYTES) {
    throw new CodedError('PORTRAIT_TOO_LARGE', `${bytes.length} > ${MAX_BYTES}`);
  }
  if (bytes.length < HEADER_BYTES) throw new CodedError('PORTRAIT_TOO_SHORT');
  const begins = (text: string, at = 0) => bytes.toString('latin1', at, at + text.length) === text;
  if (begins('\x89PNG')) {
    const [width, height] = [bytes.readUInt32BE(16), bytes.readUInt32BE(20)];
    if (Math.max(width, height) > MAX_PIXELS) {
      throw new CodedError('PORTRAIT_TOO_LARGE_DIM', `${width}x${height} > ${MAX_PIXELS}`);
    }
  } else if (!begins('\xff\xd8\xff') && !(begins('RIFF') && begins('WEBP', 8))) {
    throw new CodedError('PORTRAIT_BAD_MAGIC', 'must be PNG, JPEG, or WebP');
  }
}
