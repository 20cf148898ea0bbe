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
const REACHED = 5;

/** Returns the earth that she has to stack up for something of this height. */
export const earthFor = (height: number): Wish[] =>
  height > REACHED ? [{ items: EARTH, count: height }] : [];

/** What she stacks up to reach high places while she builds; it doesn't stay. */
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

  /** Takes it away, and collects these blocks along with it. */
  async takeDown(signal: AbortSignal, names: readonly string[] = []): Promise<void> {
    await takeAway(this.stacked, this.hands, signal);
    // What lay on top of it has fallen down.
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
