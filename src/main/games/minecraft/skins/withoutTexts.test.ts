import sharp from 'sharp';
import { expect, test } from 'vitest';
import { withoutTexts } from './withoutTexts';

test.each([false, true])(
  'a skin keeps its pixels without its texts (palette: %s)',
  async (palette) => {
    const pixels = Buffer.alloc(64 * 64 * 4).map((_, at) => (at * 37) % 256);
    const png = await sharp(pixels, { raw: { width: 64, height: 64, channels: 4 } })
      .withExif({ IFD0: { Artist: 'Sam' } })
      .png({ palette })
      .toBuffer();
    const clean = withoutTexts(Buffer.concat([png, Buffer.from('Sam')]));
    expect(png.includes('Sam')).toBe(true);
    expect(clean.includes('Sam')).toBe(false);
    const read = (image: Buffer) => sharp(image).raw().toBuffer();
    expect((await read(clean)).equals(await read(png))).toBe(true);
    expect(withoutTexts(clean).equals(clean)).toBe(true);
  },
);
