import sharp from 'sharp';
import { type Colour, fromRgb } from './colour';

/** Enough pixels for facial features, and few enough to read each many times. */
const HEIGHT = 240;

/** A picture in colours as the eye sees them. Transparent pixels have none. */
export class Picture {
  private constructor(
    readonly width: number,
    readonly height: number,
    private readonly colours: readonly (Colour | undefined)[],
  ) {}

  static async from(file: Uint8Array): Promise<Picture> {
    const { data, info } = await sharp(file)
      .rotate()
      .resize(2 * HEIGHT, HEIGHT, { fit: 'inside' })
      .toColourspace('srgb')
      .ensureAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true });
    const { width, height } = info;
    const colours = Array.from({ length: width * height }, (_, pixel) => {
      const [r = 0, g = 0, b = 0, alpha = 0] = data.subarray(4 * pixel, 4 * pixel + 4);
      return alpha < 128 ? undefined : fromRgb(r, g, b);
    });
    return new Picture(width, height, colours);
  }

  at(x: number, y: number): Colour | undefined {
    const [column, row] = [Math.round(x), Math.round(y)];
    const isInside = column >= 0 && row >= 0 && column < this.width && row < this.height;
    return isInside ? this.colours[row * this.width + column] : undefined;
  }

  /** The colours in a part of the picture, row by row. */
  within(left: number, top: number, right: number, bottom: number): Colour[] {
    const found: Colour[] = [];
    for (let y = Math.round(top); y < bottom; y++) {
      for (let x = Math.round(left); x < right; x++) {
        const colour = this.at(x, y);
        if (colour) found.push(colour);
      }
    }
    return found;
  }
}
