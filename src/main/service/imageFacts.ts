export const MAX_TEXTURE_SIDE = 8192;
export const MAX_PORTRAIT_SIDE = 4096;

export type ImageProblem = 'bad_image' | 'animated_image' | 'image_too_large';

interface ImageFacts {
  width: number;
  height: number;
  animated: boolean;
}

const viewOf = (bytes: Uint8Array) => Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength);
const textAt = (bytes: Buffer, from: number, length = 4) =>
  bytes.toString('latin1', from, from + length);

/** Returns the format by the first bytes, or undefined if a page can't show it. */
export function sniffAvatarImage(image: Uint8Array): 'png' | 'jpeg' | 'webp' | undefined {
  const bytes = viewOf(image);
  if (textAt(bytes, 0, 8) === '\x89PNG\r\n\x1a\n') return 'png';
  if (textAt(bytes, 0, 3) === '\xff\xd8\xff') return 'jpeg';
  return textAt(bytes, 0) === 'RIFF' && textAt(bytes, 8) === 'WEBP' ? 'webp' : undefined;
}

/** Reads only the headers, so that untrusted pictures aren't decoded before the check. */
export function imageFacts(image: Uint8Array): ImageFacts | undefined {
  const kind = sniffAvatarImage(image);
  return kind && READERS[kind](viewOf(image));
}

export function avatarImageProblem(image: Uint8Array, maxSide: number): ImageProblem | undefined {
  const facts = imageFacts(image);
  if (!facts?.width || !facts.height) return 'bad_image';
  if (facts.animated) return 'animated_image';
  return Math.max(facts.width, facts.height) > maxSide ? 'image_too_large' : undefined;
}

const READERS = { png: pngFacts, jpeg: jpegFacts, webp: webpFacts };

function pngFacts(bytes: Buffer): ImageFacts | undefined {
  if (bytes.length < 33 || bytes.readUInt32BE(8) !== 13 || textAt(bytes, 12) !== 'IHDR') {
    return undefined;
  }
  let animated = false;
  for (let at = 8; at + 8 <= bytes.length && !animated; at += 12 + bytes.readUInt32BE(at)) {
    const type = textAt(bytes, at + 4);
    if (type === 'IEND') break;
    animated = ['acTL', 'fcTL', 'fdAT'].includes(type);
  }
  return { width: bytes.readUInt32BE(16), height: bytes.readUInt32BE(20), animated };
}

const isFrameHeader = (marker: number) =>
  marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
const hasNoLength = (marker: number) => marker === 0x01 || (marker >= 0xd0 && marker <= 0xd8);

function jpegFacts(bytes: Buffer): ImageFacts | undefined {
  for (let at = 2; at + 4 <= bytes.length; ) {
    const marker = bytes.readUInt8(at + 1);
    if (bytes.readUInt8(at) !== 0xff || marker === 0xd9 || marker === 0xda) return undefined;
    if (marker === 0xff) at += 1;
    else if (hasNoLength(marker)) at += 2;
    else if (isFrameHeader(marker)) {
      if (at + 9 > bytes.length) return undefined;
      const [height, width] = [bytes.readUInt16BE(at + 5), bytes.readUInt16BE(at + 7)];
      return { width, height, animated: false };
    } else {
      const length = bytes.readUInt16BE(at + 2);
      if (length < 2) return undefined;
      at += 2 + length;
    }
  }
  return undefined;
}

function webpFacts(bytes: Buffer): ImageFacts | undefined {
  const end = Math.min(bytes.length, 8 + bytes.readUInt32LE(4));
  let size: { width: number; height: number } | undefined;
  let animated = false;
  for (let at = 12; at + 8 <= end; ) {
    const type = textAt(bytes, at);
    const length = bytes.readUInt32LE(at + 4);
    const data = at + 8;
    const has = (count: number) => data + count <= end;
    if (type === 'ANIM' || type === 'ANMF') animated = true;
    else if (type === 'VP8X' && has(10)) {
      animated ||= (bytes.readUInt8(data) & 2) !== 0;
      size = {
        width: bytes.readUIntLE(data + 4, 3) + 1,
        height: bytes.readUIntLE(data + 7, 3) + 1,
      };
    } else if (type === 'VP8 ' && !size && has(10)) {
      if (textAt(bytes, data + 3, 3) !== '\x9d\x01\x2a') return undefined;
      const side = (from: number) => bytes.readUInt16LE(from) & 0x3fff;
      size = { width: side(data + 6), height: side(data + 8) };
    } else if (type === 'VP8L' && !size && has(5)) {
      if (bytes.readUInt8(data) !== 0x2f) return undefined;
      const sides = bytes.readUInt32LE(data + 1);
      size = { width: (sides & 0x3fff) + 1, height: ((sides >>> 14) & 0x3fff) + 1 };
    }
    at = data + length + (length % 2);
  }
  return size && { ...size, animated };
}

const IMAGE_NAME_RE = /\.(png|jpe?g|webp|gif|bmp|tiff?|avif|heic|heif|ico)$/i;
const BMP_HEADERS = [12, 40, 52, 56, 64, 108, 124];
const STILL_BRANDS = /^(avif|avis|heic|heix|hevc|heim|heis|mif1|msf1)$/;

/** Whether this is a picture that pages can't show, by its bytes or name. */
export const isUnsupportedImage = (path: string, image: Uint8Array): boolean =>
  !sniffAvatarImage(image) && (IMAGE_NAME_RE.test(path) || isOtherImage(viewOf(image)));

function isOtherImage(bytes: Buffer): boolean {
  const begins = textAt(bytes, 0);
  if (begins === 'GIF8' || begins === 'II*\0' || begins === 'MM\0*') return true;
  if (begins.startsWith('BM') && bytes.length >= 26) {
    return BMP_HEADERS.includes(bytes.readUInt32LE(14));
  }
  if (begins === '\0\0\x01\0') return bytes.length >= 6 && bytes.readUInt16LE(4) !== 0;
  return textAt(bytes, 4) === 'ftyp' && STILL_BRANDS.test(textAt(bytes, 8));
}
