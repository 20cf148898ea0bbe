import { z } from 'zod';
import { WorkSchema, Works } from './build/works';
import { Vec3 } from './libraries';

const SAVE_EVERY_MS = 20_000;
/** The oldest of her blocks count as anybody's then. */
const MAX_BLOCKS = 5000;

const PlaceSchema = z.tuple([z.number(), z.number(), z.number()]);

/** As it comes from the last time, which may have been another version of the program. */
const KeptSchema = z.object({
  places: z.array(z.tuple([z.string(), PlaceSchema])).catch([]),
  blocks: z.array(z.string()).catch([]),
  works: z.array(WorkSchema).catch([]),
});

/** What she keeps of a world when she loses the connection to it, and until she comes again. */
export class Kept {
  /** The game names of the other companions. */
  companions: readonly string[] = [];
  /** Places by the names that she has for them. */
  readonly places: Map<string, Vec3>;
  /** The blocks that she has placed herself, as "x,y,z". */
  readonly blocks: Set<string>;
  /** Items that she has from the player or out of others' chests, or has made of those. */
  readonly entrusted = new Set<string>();
  /** What she has begun to build. */
  readonly works: Works;
  private told: string;
  private readonly timer: NodeJS.Timeout;

  constructor(
    before: Record<string, unknown> = {},
    private readonly onChange: (kept: Record<string, unknown>) => void,
  ) {
    const { places, blocks, works } = KeptSchema.parse(before);
    this.places = new Map(places.map(([name, at]) => [name, new Vec3(...at)]));
    this.blocks = new Set(blocks);
    this.works = new Works(works);
    this.told = JSON.stringify(this.all);
    this.timer = setInterval(() => this.save(), SAVE_EVERY_MS);
  }

  private get all(): z.infer<typeof KeptSchema> {
    return {
      places: [...this.places].map(([name, { x, y, z }]) => [name, [x, y, z]]),
      blocks: [...this.blocks].slice(-MAX_BLOCKS),
      works: [...this.works.all],
    };
  }

  /** Tells what has changed, so that a crash costs little. */
  private save(): void {
    const { all } = this;
    const text = JSON.stringify(all);
    if (text === this.told) return;
    this.told = text;
    this.onChange(all);
  }

  end(): void {
    clearInterval(this.timer);
    this.save();
  }
}
