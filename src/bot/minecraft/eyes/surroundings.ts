import type { Bot } from 'mineflayer';
import { Vec3 } from '../libraries';
import { appearanceOf, type BlockAppearance } from './shapes';

/** The range of sight in blocks. */
export const REACH = 72;
const SIDE = 16;
/** How many sections are read to each side of hers. */
const AROUND = Math.ceil(REACH / SIDE) + 1;
const ACROSS = 2 * AROUND + 1;
const SPAN = ACROSS * SIDE;
const UNKNOWN = -32_768;
const LOWEST = -32_767;

/** Sky above these neighbouring columns also lights a block. */
const SKY_AROUND = [-3, 0, 3];

type Section = Uint16Array | null;

/**
 * The land around her while a picture is drawn. A picture looks up a million blocks. So each
 * section is copied into an array when a ray first enters it.
 */
export class Surroundings {
  private readonly left: number;
  private readonly bottom: number;
  private readonly back: number;
  private readonly floor: number;
  private readonly ceiling: number;
  private readonly sections: (Section | undefined)[] = Array(ACROSS ** 3);
  /** The highest opaque block of each column. */
  private readonly roofs = new Int16Array(SPAN * SPAN).fill(UNKNOWN);
  private readonly at = new Vec3(0, 0, 0);

  constructor(
    private readonly bot: Bot,
    private readonly looks: (BlockAppearance | undefined)[],
  ) {
    const { x, y, z } = bot.entity.position;
    const first = (middle: number) => (Math.floor(middle / SIDE) - AROUND) * SIDE;
    this.left = first(x);
    this.bottom = first(y);
    this.back = first(z);
    const { minY = 0, height = 256 } = bot.game as { minY?: number; height?: number };
    this.floor = minY;
    this.ceiling = Math.min(minY + height, this.bottom + SPAN);
  }

  /** Returns the state number of a block: 0 for air, and -1 where the land is unknown. */
  state(x: number, y: number, z: number): number {
    const [dx, dy, dz] = [x - this.left, y - this.bottom, z - this.back];
    if (dx < 0 || dx >= SPAN || dz < 0 || dz >= SPAN) return -1;
    if (dy < 0 || y < this.floor) return -1;
    if (y >= this.ceiling) return 0;
    const index = ((dy >> 4) * ACROSS + (dz >> 4)) * ACROSS + (dx >> 4);
    let section = this.sections[index];
    if (section === undefined) {
      section = this.read(x >> 4, y >> 4, z >> 4);
      this.sections[index] = section;
    }
    return section === null ? 0 : (section[((dy & 15) << 8) | ((dz & 15) << 4) | (dx & 15)] ?? 0);
  }

  /** Returns the appearance of the block with this state. */
  look(state: number, x: number, y: number, z: number): BlockAppearance | undefined {
    const known = this.looks[state];
    if (known) return known;
    const block = this.bot.blockAt(this.at.set(x, y, z), false);
    if (!block) return undefined;
    const look = appearanceOf(block);
    this.looks[state] = look;
    return look;
  }

  /** Returns how much of the sky's light arrives, from 0 to 1. */
  openness(x: number, y: number, z: number): number {
    let open = 0;
    for (const dx of SKY_AROUND) {
      for (const dz of SKY_AROUND) {
        if (this.roof(x + dx, z + dz) <= y) open += dx || dz ? 1 : 4;
      }
    }
    return open / 12;
  }

  /** Returns how much light comes from lamps and fires, from 0 to 1. */
  lamplight(x: number, y: number, z: number): number {
    const column = this.bot.world.getColumn(x >> 4, z >> 4);
    return (column?.getBlockLight(this.at.set(x & 15, y, z & 15)) || 0) / 15;
  }

  private roof(x: number, z: number): number {
    const [dx, dz] = [x - this.left, z - this.back];
    if (dx < 0 || dx >= SPAN || dz < 0 || dz >= SPAN) return LOWEST;
    const index = dz * SPAN + dx;
    let roof = this.roofs[index] ?? LOWEST;
    if (roof !== UNKNOWN) return roof;
    roof = LOWEST;
    for (let y = this.ceiling - 1; y > this.bottom; y--) {
      const state = this.state(x, y, z);
      if (state < 0) break;
      if (state === 0) continue;
      const look = this.look(state, x, y, z);
      if (look && (look.parts || look.clear > 0)) continue;
      roof = y;
      break;
    }
    this.roofs[index] = roof;
    return roof;
  }

  private read(cx: number, cy: number, cz: number): Section {
    const column = this.bot.world.getColumn(cx, cz);
    const states = new Uint16Array(SIDE ** 3);
    if (!column) return null;
    let isEmpty = true;
    const { at } = this;
    for (let index = 0; index < states.length; index++) {
      at.set(index & 15, cy * SIDE + (index >> 8), (index >> 4) & 15);
      const state = column.getBlockStateId(at) || 0;
      if (state === 0) continue;
      states[index] = state;
      isEmpty = false;
    }
    return isEmpty ? null : states;
  }
}
