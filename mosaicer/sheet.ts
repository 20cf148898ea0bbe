import sharp from 'sharp';
import { type Colour, fromRgb, toRgb } from './colour';

const SIDE = 64;

/** "slim" arms are one pixel narrower. */
export type SkinVariant = 'classic' | 'slim';
/** The body itself, or the clothes and hair over it. */
export type Layer = 'body' | 'over';
export type PartName = 'head' | 'torso' | 'rightArm' | 'leftArm' | 'rightLeg' | 'leftLeg';

/**
 * A pixel on the surface of a part. `x` counts from the person's right, which is the left in a
 * picture, `y` from the top, and `z` from the front.
 */
export interface Spot {
  face: 'top' | 'bottom' | 'right' | 'front' | 'left' | 'back';
  x: number;
  y: number;
  z: number;
}

interface Part {
  size: readonly [width: number, height: number, depth: number];
  /** The position of each layer on the sheet. */
  at: Record<Layer, readonly [left: number, top: number]>;
}

const PARTS: Record<PartName, Part> = {
  head: { size: [8, 8, 8], at: { body: [0, 0], over: [32, 0] } },
  torso: { size: [8, 12, 4], at: { body: [16, 16], over: [16, 32] } },
  rightArm: { size: [4, 12, 4], at: { body: [40, 16], over: [40, 32] } },
  leftArm: { size: [4, 12, 4], at: { body: [32, 48], over: [48, 48] } },
  rightLeg: { size: [4, 12, 4], at: { body: [0, 16], over: [0, 32] } },
  leftLeg: { size: [4, 12, 4], at: { body: [16, 48], over: [0, 48] } },
};
export const PART_NAMES = Object.keys(PARTS) as PartName[];

/** The picture that Minecraft wraps around a body. */
export class Sheet {
  private readonly pixels = Buffer.alloc(4 * SIDE * SIDE);

  constructor(readonly variant: SkinVariant) {}

  sizeOf(name: PartName): Part['size'] {
    const [width, height, depth] = PARTS[name].size;
    const isSlim = this.variant === 'slim' && name.endsWith('Arm');
    return [isSlim ? width - 1 : width, height, depth];
  }

  /**
   * Paints each pixel of a part in the colour that `colourOf` returns. `undefined` leaves it as it
   * is.
   */
  paint(name: PartName, layer: Layer, colourOf: (spot: Spot) => Colour | undefined): void {
    for (const [spot, at] of this.spotsOf(name, layer)) {
      const colour = colourOf(spot);
      if (colour) this.pixels.set([...toRgb(colour), 255], at);
    }
  }

  /** Visits each painted pixel with its colour. */
  read(name: PartName, layer: Layer, visit: (spot: Spot, colour: Colour) => void): void {
    for (const [spot, at] of this.spotsOf(name, layer)) {
      const [red = 0, green = 0, blue = 0, alpha] = this.pixels.subarray(at, at + 4);
      if (alpha) visit(spot, fromRgb(red, green, blue));
    }
  }

  toPng(): Promise<Buffer> {
    return sharp(this.pixels, { raw: { width: SIDE, height: SIDE, channels: 4 } })
      .png()
      .toBuffer();
  }

  /** Lists every pixel of a part, with its position in the buffer. */
  private *spotsOf(name: PartName, layer: Layer): Generator<[Spot, number]> {
    const [left, top] = PARTS[name].at[layer];
    const [w, h, d] = this.sizeOf(name);
    const at = (column: number, row: number) => 4 * ((top + row) * SIDE + left + column);
    for (let x = 0; x < w; x++) {
      for (let z = 0; z < d; z++) {
        yield [{ face: 'top', x, y: 0, z }, at(d + x, d - 1 - z)];
        yield [{ face: 'bottom', x, y: h - 1, z }, at(d + w + x, d - 1 - z)];
      }
    }
    for (let y = 0; y < h; y++) {
      for (let z = 0; z < d; z++) {
        yield [{ face: 'right', x: 0, y, z }, at(d - 1 - z, d + y)];
        yield [{ face: 'left', x: w - 1, y, z }, at(d + w + z, d + y)];
      }
      for (let x = 0; x < w; x++) {
        yield [{ face: 'front', x, y, z: 0 }, at(d + x, d + y)];
        yield [{ face: 'back', x, y, z: d - 1 }, at(2 * d + 2 * w - 1 - x, d + y)];
      }
    }
  }
}
