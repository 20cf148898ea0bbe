/** Linear red, green and blue, from 0 to 1. */
export type Light = readonly [red: number, green: number, blue: number];

export interface Block {
  colour: Light;
  /** The colour of the sides below their upper edge, if it differs. */
  sides?: Light;
  /** How much the colour varies from spot to spot. */
  grain?: number;
  /** How strongly it shines. */
  glow?: number;
  /** Water is a little lower than other blocks, and reflects them. */
  isWater?: true;
}

/** Converts a screen colour such as "#FFAA00" to linear light. */
export function lightOf(colour: string): Light {
  const value = Number.parseInt(colour.slice(1), 16);
  const channel = (shift: number) => (((value >> shift) & 255) / 255) ** 2.2;
  return [channel(16), channel(8), channel(0)];
}

/** A world of blocks, each one unit wide. `y` points up, and `z` away from the viewer. */
export class World {
  private readonly kinds: Block[] = [];
  private readonly cells: Uint8Array;

  constructor(
    readonly width: number,
    readonly height: number,
    readonly depth: number,
  ) {
    this.cells = new Uint8Array(width * height * depth);
  }

  private index(x: number, y: number, z: number): number {
    const { width, height, depth } = this;
    const isInside = x >= 0 && y >= 0 && z >= 0 && x < width && y < height && z < depth;
    return isInside ? (z * height + y) * width + x : -1;
  }

  at(x: number, y: number, z: number): Block | undefined {
    const kind = this.cells[this.index(x, y, z)];
    return kind ? this.kinds[kind - 1] : undefined;
  }

  set(x: number, y: number, z: number, block: Block | null): void {
    const index = this.index(x, y, z);
    if (index < 0) return;
    if (block && !this.kinds.includes(block)) this.kinds.push(block);
    this.cells[index] = block ? this.kinds.indexOf(block) + 1 : 0;
  }

  /** Fills all blocks from one corner to the other, both included. */
  fill(from: Spot, to: Spot, block: Block | null): void {
    for (let z = from[2]; z <= to[2]; z++) {
      for (let y = from[1]; y <= to[1]; y++) {
        for (let x = from[0]; x <= to[0]; x++) this.set(x, y, z, block);
      }
    }
  }
}

export type Spot = readonly [x: number, y: number, z: number];
