import type { Block } from 'prismarine-block';
import { plain } from '../land/blocks';
import { type Coat, coatOf, type Rgb } from './colours';

/** Two opposite corners within a block. */
export type Box = readonly [number, number, number, number, number, number];

interface Part {
  box: Box;
  coat: Coat;
  /** Whether one sees through between its leaves. */
  isSparse?: boolean;
}

/** What a block looks like. */
export interface BlockAppearance {
  /** The name that she uses. */
  name: string;
  coat: Coat;
  /** Its boxes, if it doesn't fill the whole block. */
  parts: readonly Part[] | undefined;
  /** How transparent it is, from 0 to 1. */
  clear: number;
  /** Whether it is bright without light. */
  glows: boolean;
}

const POST: Box = [0.38, 0, 0.38, 0.62, 1, 0.62];
const FLAME: Rgb = [255, 226, 120];
const STEM: Rgb = [84, 146, 52];

const even = (colour: Rgb): Coat => ({ side: colour, top: colour });

/** Returns two thin crossed boxes, as the game draws plants. */
const plant = (height: number, coat: Coat, from = 0): Part[] => [
  { box: [0.15, from, 0.48, 0.85, height, 0.52], coat, isSparse: from === 0 },
  { box: [0.48, from, 0.15, 0.52, height, 0.85], coat, isSparse: from === 0 },
];

/** Returns a post with two rails to each connected side. */
function fence(shapes: readonly Box[], coat: Coat): Part[] {
  const rails = shapes.flatMap(([x, , z, toX, , toZ]): Box[] => [
    [x, 0.4, z, toX, 0.55, toZ],
    [x, 0.75, z, toX, 0.92, toZ],
  ]);
  return [POST, ...rails].map((box) => ({ box, coat }));
}

const FLOWER =
  /dandelion|poppy|tulip|orchid|allium|bluet|daisy|cornflower|lily_of|sunflower|lilac|rose_bush|peony|(yellow|red)_flower|mushroom$/;
const FLAT = /carpet|rail$|pressure_plate|redstone_wire|lily_pad|waterlily|leaf_litter|petals/;

const SMALL = /button|lever|tripwire|turtle_egg|candle$|flower_pot|potted/;

function partsOf(block: Block, coat: Coat): Part[] | undefined {
  const { name, shapes, boundingBox } = block;
  if (/torch$/.test(name)) {
    return [
      { box: [0.44, 0, 0.44, 0.56, 0.5, 0.56], coat: even([130, 96, 56]) },
      { box: [0.4, 0.5, 0.4, 0.6, 0.7, 0.6], coat: even(FLAME) },
    ];
  }
  if (/^snow(_layer)?$/.test(name)) {
    const layers = Number(block.getProperties().layers ?? 1);
    return [{ box: [0, 0, 0, 1, layers / 8, 1], coat }];
  }
  if (/sign$/.test(name)) {
    const post: Box = [0.46, 0, 0.46, 0.54, 0.5, 0.54];
    const board: Box = [0.05, 0.5, 0.45, 0.95, 1, 0.55];
    return [post, board].map((box) => ({ box, coat }));
  }
  if (SMALL.test(name)) return [{ box: [0.35, 0, 0.35, 0.65, 0.35, 0.65], coat }];
  if (FLAT.test(name)) return [{ box: [0, 0, 0, 1, 0.08, 1], coat }];
  if (FLOWER.test(name)) return [...plant(0.4, even(STEM)), ...plant(0.75, coat, 0.4)];
  if (/wheat|carrots|potatoes|beetroots/.test(name)) return plant(0.8, coat);
  if (boundingBox === 'empty') {
    const isThick = /powder_snow|fire|portal/.test(name);
    return isThick
      ? undefined
      : plant(/tall|large|double|kelp|cane|reeds/.test(name) ? 1 : 0.7, coat);
  }
  const boxes = shapes as unknown as Box[];
  if (/fence$/.test(name)) return fence(boxes, coat);
  const isFull = boxes.length === 0 || boxes.some((box) => box.join() === '0,0,0,1,1,1');
  return isFull ? undefined : boxes.map((box) => ({ box, coat }));
}

/** Names that covered several kinds before 1.13. Only the display name tells these apart. */
const VAGUE =
  /^(wool|carpet|planks|log2?|leaves2?|sapling|grass|tallgrass|double_plant|(yellow|red)_flower|stained_.*|concrete|concrete_powder|(double_)?wooden_slab)$/;

function nameOf({ name, displayName }: Block): string {
  if (!VAGUE.test(name)) return name;
  // "Oak wood facing up/down", "Oak Leaves (no decay)"
  const [kind = name] = displayName.toLowerCase().split(/ (?:facing|with|\()/);
  return kind.replaceAll(' ', '_');
}

export function appearanceOf(block: Block): BlockAppearance {
  const name = nameOf(block);
  const coat = coatOf(name);
  const isWater = /water|bubble_column/.test(name);
  const isLiquid = isWater || /lava/.test(name);
  return {
    name: plain(name.replace(/^flowing_/, '')),
    coat,
    parts: isLiquid ? undefined : partsOf(block, coat),
    clear: isWater ? 0.45 : /glass/.test(name) ? 0.7 : /(^|_)ice$/.test(name) ? 0.3 : 0,
    glows: /lava|fire|torch|lantern|glowstone|shroomlight|lamp_on|magma/.test(name),
  };
}
