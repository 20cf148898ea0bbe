import type { Block } from 'prismarine-block';
import type { Hands } from '../hands/hands';
import type { Wish } from '../hands/plan';
import { pickUp } from '../legs/pickUp';
import type { Vec3 } from '../libraries';
import { takeAway } from './takeAway';

const IMPOSSIBLE = 100;
const AROUND = 16;

const EARTH = ['dirt', 'cobblestone'];
/** How high she reaches from the ground. */
const REACH = 5;

/** Returns the earth that she needs as a scaffold for this height. */
export const earthFor = (height: number): Wish[] =>
  height > REACH ? [{ items: EARTH, count: height }] : [];

/** The blocks that she stacks up to reach high places. She removes them afterwards. */
export class Scaffold {
  private readonly stacked: Vec3[] = [];
  private readonly spare: (block: { position: Vec3 }) => number;

  constructor(
    private readonly hands: Hands,
    private readonly site: Vec3,
    private readonly isPlanned: (at: Vec3) => boolean,
  ) {
    const { bot, legs } = hands.self;
    this.spare = ({ position }) => (isPlanned(position) ? IMPOSSIBLE : 0);
    legs.moves.dig.exclusionAreasBreak.push(this.spare);
    legs.moves.dig.exclusionAreasPlace.push(this.spare);
    bot.on('blockPlaced', this.note);
  }

  private readonly note = (_before: Block, { position }: Block) => {
    const isHere = position.distanceTo(this.site) < AROUND;
    if (isHere && !this.isPlanned(position)) this.stacked.push(position);
  };

  /** Removes the scaffold and collects its blocks, and also those in `names`. */
  async takeDown(signal: AbortSignal, names: readonly string[] = []): Promise<void> {
    await takeAway(this.stacked, this.hands, signal);
    // What was on top of it has fallen down.
    await pickUp(this.hands.self, { names: [...EARTH, ...names], within: 10, signal });
  }

  end(): void {
    const { bot, legs } = this.hands.self;
    const { exclusionAreasBreak, exclusionAreasPlace } = legs.moves.dig;
    for (const areas of [exclusionAreasBreak, exclusionAreasPlace]) {
      areas.splice(areas.indexOf(this.spare), 1);
    }
    bot.off('blockPlaced', this.note);
  }
}
