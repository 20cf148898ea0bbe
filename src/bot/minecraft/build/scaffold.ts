import type { Block } from 'prismarine-block';
import type { Hands } from '../hands/hands';
import type { Wish } from '../hands/plan';
import { pickUp } from '../legs/pickUp';
import { Vec3 } from '../libraries';
import { takeAway } from './takeAway';
import type { Work } from './works';

const IMPOSSIBLE = 100;
const AROUND = 16;

const EARTH = 'dirt';
const STONE = 'cobblestone';
/** How high she reaches from the ground. */
const REACH = 5;

/**
 * Returns what she needs as a scaffold for this height: earth or `material`, or stone if she can
 * quickly remove it again.
 */
export function scaffoldFor(
  height: number,
  { bag }: Hands,
  material: readonly string[] = [],
): Wish[] {
  if (height <= REACH) return [];
  const hasPickaxe = bag.tools.some(({ name }) => name.endsWith('pickaxe'));
  return [{ items: [EARTH, ...(hasPickaxe ? [STONE] : []), ...material], count: height }];
}

/** The scaffold blocks of each building, so that an interrupted companion can remove them later. */
const stackedFor = new WeakMap<Work, Vec3[]>();

/** The blocks that she stacks up to reach high places. She removes them afterwards. */
export class Scaffold {
  private readonly stacked: Vec3[];
  private readonly site: Vec3;
  private readonly material: readonly number[];
  private readonly spare: (block: { position: Vec3 }) => number;

  constructor(
    private readonly hands: Hands,
    work: Work,
    private readonly isPlanned: (at: Vec3) => boolean,
    /** The names of the blocks that may serve as scaffold, besides earth. */
    material: readonly string[] = [],
  ) {
    const { bot, legs } = hands.self;
    this.site = new Vec3(...work.corner);
    this.stacked = stackedFor.get(work) ?? [];
    stackedFor.set(work, this.stacked);
    this.material = material.flatMap((name) => bot.registry.itemsByName[name]?.id ?? []);
    legs.moves.dig.scafoldingBlocks.push(...this.material);
    this.spare = ({ position }) => (isPlanned(position) ? IMPOSSIBLE : 0);
    legs.moves.dig.exclusionAreasBreak.push(this.spare);
    legs.moves.dig.exclusionAreasPlace.push(this.spare);
  }

  /** Notes what she stacks up during this work. Blocks that she places at other times stay. */
  async during<T>(work: () => Promise<T>): Promise<T> {
    const { bot } = this.hands.self;
    bot.on('blockPlaced', this.note);
    try {
      return await work();
    } finally {
      bot.off('blockPlaced', this.note);
    }
  }

  private readonly note = (_before: Block, { position }: Block) => {
    const isHere = position.distanceTo(this.site) < AROUND;
    if (isHere && !this.isPlanned(position)) this.stacked.push(position);
  };

  /** Removes the scaffold and collects its blocks, and also those in `names`. */
  async takeDown(signal: AbortSignal, names: readonly string[] = []): Promise<void> {
    await takeAway(this.stacked, this.hands, signal);
    // What was on top of it has fallen down.
    await pickUp(this.hands.self, { names: [EARTH, STONE, ...names], within: 10, signal });
  }

  end(): void {
    const { exclusionAreasBreak, exclusionAreasPlace, scafoldingBlocks } =
      this.hands.self.legs.moves.dig;
    for (const areas of [exclusionAreasBreak, exclusionAreasPlace]) {
      areas.splice(areas.indexOf(this.spare), 1);
    }
    scafoldingBlocks.splice(scafoldingBlocks.length - this.material.length);
  }
}
