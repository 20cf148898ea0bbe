import { MAP_GROUND } from '#shared/minecraft/snapshot';

type Colour = readonly [red: number, green: number, blue: number];

const COLOURS: Record<(typeof MAP_GROUND)[number], Colour> = {
  void: [0x14, 0x14, 0x1c],
  grass: [0x5d, 0x96, 0x40],
  dirt: [0x8a, 0x62, 0x44],
  stone: [0x7d, 0x7d, 0x7d],
  sand: [0xdb, 0xd3, 0xa0],
  water: [0x3f, 0x5e, 0xdb],
  lava: [0xd4, 0x5a, 0x12],
  wood: [0x7a, 0x5b, 0x2e],
  leaves: [0x3c, 0x6c, 0x26],
  plant: [0x6f, 0xae, 0x4a],
  snow: [0xe8, 0xf0, 0xf0],
  nether: [0x6e, 0x35, 0x33],
  end: [0xde, 0xde, 0x9e],
  ore: [0x9b, 0x8f, 0x6e],
  built: [0xa0, 0x8f, 0x9b],
  misc: [0x8f, 0x85, 0x77],
};

/** Higher ground is lighter by this much per step. */
const STEP = 0.045;
const LEVEL = 8;

/** Returns a map's pixels, one for each cell; `null` if the cells are damaged or incomplete. */
export function mapPixels(size: number, cells: string): Uint8ClampedArray<ArrayBuffer> | null {
  let bytes: string;
  try {
    bytes = atob(cells);
  } catch {
    return null;
  }
  if (bytes.length < size * size) return null;
  const pixels = new Uint8ClampedArray(4 * size * size);
  for (let at = 0; at < size * size; at++) {
    const cell = bytes.charCodeAt(at);
    const light = 1 + STEP * ((cell >> 4) - LEVEL);
    const colour = COLOURS[MAP_GROUND[cell & 15] ?? 'void'];
    pixels.set([...colour.map((channel) => Math.round(channel * light)), 255], 4 * at);
  }
  return pixels;
}
