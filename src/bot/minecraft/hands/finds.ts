import { isLog } from '../land/blocks';
import type { Vec3 } from '../libraries';
import type { Hands } from './hands';
import { sourceOf } from './sources';

interface SearchStep {
  within: number;
  /** Whether buried blocks are left out. */
  mustShow?: boolean;
  /** How far below her feet it searches. */
  depth?: number;
}

const SIGHT = 48;
const SEARCHES: readonly SearchStep[] = [12, 28, SIGHT].map((within) => ({
  within,
  mustShow: true,
}));
/** Common blocks are worth no shaft, so the search goes down last. */
const COMMON_SEARCHES: readonly SearchStep[] = [
  { within: 8, mustShow: true },
  { within: 20, mustShow: true, depth: 8 },
  { within: 32, depth: 6 },
  { within: 32 },
];
const COMMON = /^(stone|cobblestone|deepslate|dirt|grass_block|sand|gravel|netherrack)$/;
const CANDIDATES = 12;
const MAX_LEFT = 500;

/** How high she reaches from the ground. */
export const HIGHEST_LOG = 5;
const HIDDEN_COST = 12;
const TALL_COST = 20;

/** Finds blocks for some items that she may take. */
export class Finds {
  private readonly blocks: readonly string[];
  private readonly types: readonly number[];
  private readonly isWood: boolean;

  constructor(
    private readonly hands: Hands,
    items: readonly string[],
    /** The places that she has given up. */
    private readonly givenUp = new Set<string>(),
  ) {
    const { registry } = hands.self.bot;
    this.blocks = items.flatMap((item) => {
      const source = sourceOf(registry, item);
      return source?.kind === 'block' ? source.names : [];
    });
    this.isWood = isLog(this.blocks[0] ?? '');
    this.types = this.blocks.flatMap((name) => registry.blocksByName[name]?.id ?? []);
  }

  giveUp(...places: readonly Vec3[]): void {
    for (const at of places) this.givenUp.add(`${at}`);
  }

  /** Gives up all that is in sight. */
  giveUpAll(): void {
    const { land } = this.hands.self;
    this.giveUp(...land.find(this.types, SIGHT, MAX_LEFT));
  }

  /** The next blocks to take together, from the ground up. A tree is felled whole. */
  get next(): Vec3[] | undefined {
    const { bot, claims, land } = this.hands.self;
    const here = bot.entity.position;
    const known = new Set<string>();
    const candidates = this.around(CANDIDATES).flatMap((at) => {
      if (known.has(`${at}`)) return [];
      const blocks = claims.treeAt(at) ?? [at];
      for (const block of blocks) known.add(`${block}`);
      const [foot = at] = blocks;
      const isTall = blocks.some(({ y }) => y - foot.y >= HIGHEST_LOG);
      const cost =
        foot.distanceTo(here) +
        Math.abs(foot.y - here.y) * 2 +
        (land.isOpen(at) ? 0 : HIDDEN_COST) +
        (isTall ? TALL_COST : 0);
      return [{ blocks, cost }];
    });
    return candidates.sort((one, other) => one.cost - other.cost)[0]?.blocks;
  }

  /** The distance to the nearest block; `undefined` if none is in sight. */
  get steps(): number | undefined {
    const here = this.hands.self.bot.entity.position;
    return this.around(1)[0]?.distanceTo(here);
  }

  private around(count: number): Vec3[] {
    const { bot, land } = this.hands.self;
    const feet = bot.entity.position.y;
    const looks = COMMON.test(this.blocks[0] ?? '') ? COMMON_SEARCHES : SEARCHES;
    for (const { within, mustShow, depth = Infinity } of looks) {
      const fits = (at: Vec3) =>
        feet - at.y <= depth && (!mustShow || land.isOpen(at)) && this.isFree(at);
      const found = land.find(this.types, within, count, fits);
      if (found.length > 0) return found;
    }
    return [];
  }

  private isFree(at: Vec3): boolean {
    const { bot, claims } = this.hands.self;
    // What she has placed may be part of somebody's house.
    if (this.givenUp.has(`${at}`) || claims.isHers(at)) return false;
    // A wide search passes tens of thousands of blocks, so do the cheapest checks first.
    if (!this.isWood && !this.hands.outskirts.has(at)) return false;
    return !this.hands.isHot(at, 2) && claims.mayDig(bot.blockAt(at, false));
  }
}
