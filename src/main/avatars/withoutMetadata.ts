import { loadSharp } from '../companions/portraits/sharp';
import { sniffAvatarImage } from '../service/imageFacts';

/** The beginnings of metadata in JPEG, WebP and PNG files. The last three say when it was made. */
const MARKS = [
  'Exif\0\0',
  'EXIF',
  'eXIf',
  'XMP ',
  'http://ns.adobe.com/',
  'XML:com.adobe',
  'Photoshop 3.0',
  'Raw profile type',
  'tIME',
  'Creation Time',
  'date:create',
];

/**
 * Returns a picture without metadata, such as the place where it was taken. Rejects if it can't be
 * removed.
 */
export async function withoutMetadata(image: Uint8Array): Promise<Uint8Array> {
  const format = sniffAvatarImage(image);
  const bytes = Buffer.from(image.buffer, image.byteOffset, image.byteLength);
  if (!format || !MARKS.some((mark) => bytes.includes(mark, 0, 'latin1'))) return image;
  const sharp = await loadSharp();
  if (!sharp) throw new Error('a picture’s metadata can’t be removed on this computer');
  return (
    sharp(image, { failOn: 'none' })
      // The metadata may say which side is up.
      .autoOrient()
      // For PNGs, a quality would reduce the colours.
      .toFormat(format, format === 'png' ? {} : { quality: 95 })
      .toBuffer()
  );
}
