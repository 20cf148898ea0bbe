import sharp from 'sharp';
import { apart, type Colour, fromRgb, toRgb } from './colour';
import { paletteOf } from './palette';
import { type Layer, PART_NAMES, type PartName, Sheet, type SkinVariant, type Spot } from './sheet';

// An atlas shows a person from the front, the right, the back and the left, side by side. Each view
// is 16 blocks wide and 32 high, on a transparent background. A second row below shows the outer
// layer.

const SIDE = 64;
const PANEL = { width: 16, height: 32 };
const LAYERS: readonly Layer[] = ['body', 'over'];
/** The share of the body that an atlas must show. */
const MIN_VISIBLE = 0.9;

/** Where each part begins in the front view and in the side views. */
const PLACES: Record<PartName, { front: number; side: number; top: number }> = {
  head: { front: 4, side: 4, top: 0 },
  torso: { front: 4, side: 6, top: 8 },
  rightArm: { front: 0, side: 6, top: 8 },
  leftArm: { front: 12, side: 6, top: 8 },
  rightLeg: { front: 4, side: 6, top: 20 },
  leftLeg: { front: 8, side: 6, top: 20 },
};

/** Returns the block that shows a pixel of a part, or the nearest visible one. */
function blockOf(sheet: Sheet, name: PartName, layer: Layer, { face, x, y, z }: Spot) {
  const [width, , depth] = sheet.sizeOf(name);
  const { front, side, top } = PLACES[name];
  // Narrow arms still touch the shoulders.
  const across = front + x + (name === 'rightArm' ? 4 - width : 0);
  const isSeen =
    name === 'head' ||
    (name.startsWith('right') && face === 'right') ||
    (name.startsWith('left') && face === 'left');
  const [panel, column] =
    isSeen && face === 'right'
      ? [1, side + depth - 1 - z]
      : isSeen && face === 'left'
        ? [3, side + z]
        : face === 'back' || (face !== 'front' && z >= depth / 2)
          ? [2, PANEL.width - 1 - across]
          : [0, across];
  return {
    column: panel * PANEL.width + column,
    row: LAYERS.indexOf(layer) * PANEL.height + top + y,
  };
}

/** Makes a skin from an atlas. Returns `null` if the person isn't on it. */
export async function skinFromAtlas(
  atlas: Uint8Array,
  variant: SkinVariant,
): Promise<Sheet | null> {
  const image = sharp(atlas).toColourspace('srgb').ensureAlpha();
  const { data, info } = await image.raw().toBuffer({ resolveWithObject: true });
  const block = info.width / SIDE;
  if (block < 1 || Math.abs(info.height / SIDE - block) > 0.02 * block) return null;

  /** Uses only the middle of a block, because painted edges are seldom exact. */
  const colourOf = ({ column, row }: { column: number; row: number }): Colour | undefined => {
    const inner: Colour[] = [];
    let clear = 0;
    for (let y = Math.floor((row + 0.25) * block); y < (row + 0.75) * block; y++) {
      for (let x = Math.floor((column + 0.25) * block); x < (column + 0.75) * block; x++) {
        const at = 4 * (y * info.width + x);
        const [red = 0, green = 0, blue = 0, alpha = 0] = data.subarray(at, at + 4);
        if (alpha < 128) clear++;
        else inner.push(fromRgb(red, green, blue));
      }
    }
    return inner.length > clear ? paletteOf(inner, 1)[0]?.colour : undefined;
  };

  const sheet = new Sheet(variant);
  let [total, visible] = [0, 0];
  const face: Colour[] = [];
  for (const name of PART_NAMES) {
    for (const layer of LAYERS) {
      sheet.paint(name, layer, (spot) => {
        const colour = colourOf(blockOf(sheet, name, layer, spot));
        if (layer === 'body') total++;
        if (layer === 'body' && colour) visible++;
        if (name === 'head' && spot.face === 'front' && colour) face.push(colour);
        return colour;
      });
    }
  }
  const hasFeatures = face.some((colour) => apart(colour, face[0] ?? colour) > 0.1);
  return hasFeatures && visible >= MIN_VISIBLE * total ? sheet : null;
}

/** Draws the atlas of a skin as a PNG. `block` is the size of a block in pixels. */
export function atlasOf(sheet: Sheet, block = 8): Promise<Buffer> {
  const pixels = Buffer.alloc(4 * SIDE * SIDE);
  for (const name of PART_NAMES) {
    for (const layer of LAYERS) {
      sheet.read(name, layer, (spot, colour) => {
        // The top, the bottom and the inner sides can't be seen in any view.
        if (spot.face === 'top' || spot.face === 'bottom') return;
        const isInside =
          (spot.face === 'right' && !/^(head|right)/.test(name)) ||
          (spot.face === 'left' && !/^(head|left)/.test(name));
        if (isInside) return;
        const { column, row } = blockOf(sheet, name, layer, spot);
        pixels.set([...toRgb(colour), 255], 4 * (row * SIDE + column));
      });
    }
  }
  return sharp(pixels, { raw: { width: SIDE, height: SIDE, channels: 4 } })
    .resize(SIDE * block, SIDE * block, { kernel: 'nearest' })
    .png()
    .toBuffer();
}
