import type { Bot } from 'mineflayer';
import type { Block } from 'prismarine-block';
import type { Works } from '../build/works';
import type { Vec3 } from '../libraries';
import { isLeaves, isLog, isMade } from './blocks';
import type { Land } from './land';

/** How far from buildings she doesn't dig. */
const YARD = 3;
const YARD_BELOW = 2;
/** How long a scan of the surroundings is valid. One path search uses it thousands of times. */
const FRESH_MS = 4000;
const FRESH_STEPS = 24;
const SIGHT = 64;
const BOX = 4;

const MAX_LOGS = 70;
/** A tree has one foot or four. A log cabin beside a wood touches leaves too. */
const MAX_FEET = 4;
const MIN_LEAVES = 4;

const AROUND = [-1, 0, 1].flatMap((x) =>
  [-1, 0, 1].flatMap((y) => [-1, 0, 1].map((z) => [x, y, z] as const)),
);

const keyOf = ({ x, y, z }: Vec3) => `${x},${y},${z}`;
const boxKey = (x: number, y: number, z: number) =>
  `${Math.floor(x / BOX)},${Math.floor(y / BOX)},${Math.floor(z / BOX)}`;

/** Decides what belongs to whom. Anything that doesn't occur in nature was built by somebody. */
export class Claims {
  /** The types of blocks that don't occur in nature, trees aside. */
  readonly made: readonly number[];
  readonly logs: readonly number[];
  private readonly built = new Map<string, Vec3[]>();
  private looked: { at: number; from: Vec3 } | undefined;

  constructor(
    private readonly bot: Bot,
    private readonly land: Land,
    /** The blocks that she has placed herself, and may remove. */
    private readonly hers: Set<string>,
    private readonly works: Works,
  ) {
    this.made = bot.registry.blocksArray.flatMap((block) => (isMade(block) ? [block.id] : []));
    this.logs = land.types(isLog);
    bot.on('blockPlaced', (_before, { position }) => this.mark(position));
    bot.on('diggingCompleted', ({ position }) => this.mark(position, false));
  }

  isHers(place: Vec3): boolean {
    return this.hers.has(keyOf(place));
  }

  /** Whether it is part of something that she has built. */
  isWork(place: Vec3): boolean {
    return this.isHers(place) && this.works.has(place);
  }

  /** Notes whether a block is hers. Call it only for the other half of a door or bed. */
  mark(place: Vec3, isHers = true): void {
    if (isHers) this.hers.add(keyOf(place));
    else this.hers.delete(keyOf(place));
  }

  /** Whether a person has placed this block. That includes a log that isn't part of a tree. */
  isBuilt(block: Block): boolean {
    return isLog(block.name) ? !this.treeAt(block.position) : isMade(block);
  }

  /** Whether something built is close by. She doesn't dig there without permission. */
  isYard({ x, y, z }: Vec3): boolean {
    this.look();
    for (let bx = x - YARD; bx < x + YARD + BOX; bx += BOX) {
      for (let by = y - YARD; by < y + YARD + BOX; by += BOX) {
        for (let bz = z - YARD; bz < z + YARD + BOX; bz += BOX) {
          for (const other of this.built.get(boxKey(bx, by, bz)) ?? []) {
            const isBeside = Math.abs(other.x - x) <= YARD && Math.abs(other.z - z) <= YARD;
            if (isBeside && other.y - y <= YARD && y - other.y <= YARD_BELOW) return true;
          }
        }
      }
    }
    return false;
  }

  mayDig(block: Block | null): boolean {
    if (!block) return false;
    const { position } = block;
    return this.isHers(position) || (!this.isBuilt(block) && !this.isYard(position));
  }

  /**
   * Returns the logs of the tree at this place, from the ground up. `undefined` if it isn't a tree.
   */
  treeAt(place: Vec3): Vec3[] | undefined {
    const { bot } = this;
    const kind = bot.blockAt(place, false)?.name ?? '';
    if (!isLog(kind)) return undefined;
    const logs = new Map<string, Vec3>();
    const next = [place];
    let [leaves, feet, lying] = [0, 0, 0];
    for (let at = next.pop(); at; at = next.pop()) {
      if (logs.has(keyOf(at))) continue;
      logs.set(keyOf(at), at);
      const under = bot.blockAt(at.offset(0, -1, 0), false);
      if (under && under.name !== kind && under.boundingBox === 'block') feet++;
      const { axis = 'y' } = bot.blockAt(at, false)?.getProperties() ?? {};
      if (axis !== 'y') lying++;
      const isLying = lying > 2 && lying * 2 > logs.size;
      if (logs.size > MAX_LOGS || feet > MAX_FEET || isLying) return undefined;
      for (const [x, y, z] of AROUND) {
        const beside = at.offset(x, y, z);
        const block = bot.blockAt(beside, false);
        if (block?.name === kind) next.push(beside);
        else if (
          block &&
          isLeaves(block.name) &&
          String(block.getProperties().persistent) !== 'true'
        )
          leaves++;
      }
    }
    return leaves < MIN_LEAVES ? undefined : [...logs.values()].sort((a, b) => a.y - b.y);
  }

  /** Scans the buildings around her, unless the last scan is still valid. */
  private look(): void {
    const from = this.bot.entity.position;
    const { looked, land, built } = this;
    if (looked && Date.now() - looked.at < FRESH_MS && looked.from.distanceTo(from) < FRESH_STEPS)
      return;
    this.looked = { at: Date.now(), from: from.clone() };
    built.clear();
    const add = (place: Vec3) => {
      const key = boxKey(place.x, place.y, place.z);
      const others = built.get(key);
      if (others) others.push(place);
      else built.set(key, [place]);
    };
    for (const place of land.find(this.made, SIGHT, 5000)) if (!this.isHers(place)) add(place);
    const trees = new Set<string>();
    for (const place of land.find(this.logs, SIGHT - BOX * 4, 2500)) {
      if (this.isHers(place) || trees.has(keyOf(place))) continue;
      const tree = this.treeAt(place);
      for (const log of tree ?? []) trees.add(keyOf(log));
      if (!tree) add(place);
    }
  }
}
