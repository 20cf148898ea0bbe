import type { Block } from 'prismarine-block';
import { Failure } from '../../body';
import type { Hands } from '../hands/hands';
import { pickUp } from '../legs/pickUp';
import type { Vec3 } from '../libraries';

const IMPOSSIBLE = 100;
const AROUND = 16;
const ROUNDS = 3;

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

  private get standing(): Vec3[] {
    const { bot } = this.hands.self;
    return this.stacked
      .filter((at) => bot.blockAt(at)?.boundingBox === 'block')
      .sort((one, other) => other.y - one.y);
  }

  async takeDown(signal: AbortSignal): Promise<void> {
    const { hands } = this;
    const names = this.standing.map((at) => hands.self.bot.blockAt(at)?.name ?? '');
    // The world may put a block back that seemed to be gone.
    for (let round = 0; round < ROUNDS && this.standing.length > 0; round++) {
      const left = new Set(this.standing.map(String));
      for (let at = this.next(left); at; at = this.next(left)) {
        left.delete(`${at}`);
        try {
          if (!hands.reaches(at)) await hands.self.legs.near(at, 3, { withinMs: 15_000, signal });
          await hands.dig(at, signal, { isAllowed: true });
        } catch (error) {
          if (!(error instanceof Failure)) throw error;
        }
      }
      await pickUp(hands.self, { names, signal });
    }
  }

  /** First what she stands on, which brings her down. */
  private next(left: ReadonlySet<string>): Vec3 | undefined {
    const { x, z } = this.hands.self.bot.entity.position.floored();
    const standing = this.standing.filter((at) => left.has(`${at}`));
    return standing.find((at) => at.x === x && at.z === z) ?? standing[0];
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
