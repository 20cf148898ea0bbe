import { z } from 'zod';
import { WorkSchema, Works } from './build/works';
import type { Dimension } from './land/dimension';
import { Vec3 } from './libraries';

const SAVE_EVERY_MS = 20_000;
/** Above this, the oldest of her blocks no longer count as hers. */
const MAX_BLOCKS = 5000;

/** Above this, she forgets what she has put into chests first. */
const MAX_DEPOSITS = 200;

const PlaceSchema = z.tuple([z.number(), z.number(), z.number()]);
const DepositSchema = z.object({ at: PlaceSchema, item: z.string(), count: z.number() });

const LandSchema = z.object({
  places: z.array(z.tuple([z.string(), PlaceSchema])).catch([]),
  blocks: z.array(z.string()).catch([]),
  works: z.array(WorkSchema).catch([]),
  deposits: z.array(DepositSchema).catch([]),
});
/** Her knowledge of one dimension. */
type Land = z.infer<typeof LandSchema>;

/**
 * The stored state of a world, which another version of the program may have written. The land is
 * that of the overworld.
 */
const WorldSchema = LandSchema.extend({
  /** The hash of its seed. Earlier versions of the program and of the game have none. */
  seed: z.string().optional(),
  borrowed: z.array(z.tuple([z.string(), z.number()])).catch([]),
  nether: LandSchema.optional().catch(undefined),
  end: LandSchema.optional().catch(undefined),
});
type World = z.infer<typeof WorldSchema>;

/** The worlds that have the same name, the latest last. */
const WorldsSchema = z.object({ worlds: z.array(WorldSchema) });
const MAX_WORLDS = 8;

const worldsIn = (stored: Record<string, unknown>): World[] =>
  WorldsSchema.safeParse(stored).data?.worlds ?? [WorldSchema.parse(stored)];

/** Where she is between two deeds. */
export type Post = { kind: 'follow'; who: string } | { kind: 'near' } | { kind: 'stay'; at: Vec3 };

/** Where she died and her things lie, until they disappear. */
export interface Grave {
  at: Vec3;
  dimension: Dimension;
  until: number;
}

interface Deposit {
  at: Vec3;
  item: string;
  count: number;
}

/** What she remembers of a world between connections and sessions. */
export class Kept {
  /** The game names of the other companions. */
  companions: readonly string[] = [];
  /** Where she is. Her places, blocks, deposits and buildings are those of this dimension. */
  dimension: Dimension = 'overworld';
  /** The places that she has named. */
  readonly places = new Map<string, Vec3>();
  /** The blocks that she has placed herself, as "x,y,z". */
  readonly blocks = new Set<string>();
  /** Items from the player or from others' chests, and what she has made of them. */
  readonly entrusted = new Set<string>();
  /**
   * How many of each item she has got because the player asked for it. She may have used up some
   * since.
   */
  readonly fetched = new Map<string, number>();
  /** Where she was told to be. */
  post: Post = { kind: 'near' };
  /** When she last left the world so that the night could pass. */
  steppedOutAt = 0;
  /** Where she still has to fetch her things. */
  readonly graves = new Set<Grave>();
  /** The furnace that holds items of hers. */
  furnace: Vec3 | undefined;
  /** What she has put into others' chests, by place and item. */
  readonly deposits = new Map<string, Deposit>();
  /** How many of each item belong to others: gifts, finds, and things from their chests. */
  readonly borrowed: Map<string, number>;
  /** Her buildings. */
  readonly works = new Works();
  /** Her knowledge of the other dimensions. */
  private readonly elsewhere = new Map<Dimension, Land>();
  private readonly others: readonly World[];
  private saved: string;
  private readonly timer: NodeJS.Timeout;

  constructor(
    stored: Record<string, unknown> = {},
    /** Tells worlds of the same name apart. */
    readonly seed: string | undefined,
    private readonly onChange: (kept: Record<string, unknown>) => void,
  ) {
    const worlds = worldsIn(stored);
    const known =
      worlds.find((world) => world.seed === seed) ?? worlds.find((world) => !world.seed);
    this.others = worlds.filter((world) => world !== known).slice(1 - MAX_WORLDS);
    const { borrowed, nether, end, ...overworld } = known ?? WorldSchema.parse({});
    this.borrowed = new Map(borrowed);
    if (nether) this.elsewhere.set('nether', nether);
    if (end) this.elsewhere.set('end', end);
    this.recall(overworld);
    this.saved = JSON.stringify(stored);
    this.timer = setInterval(() => this.save(), SAVE_EVERY_MS);
  }

  /** Recalls what she knows of a dimension. Returns `false` if she was there already. */
  enter(dimension: Dimension): boolean {
    if (dimension === this.dimension) return false;
    this.elsewhere.set(this.dimension, this.land);
    this.dimension = dimension;
    this.recall(this.elsewhere.get(dimension) ?? LandSchema.parse({}));
    this.elsewhere.delete(dimension);
    // Where she was told to wait is out of reach, and so is the furnace.
    this.furnace = undefined;
    if (this.post.kind === 'stay') this.post = { kind: 'near' };
    return true;
  }

  private recall({ places, blocks, works, deposits }: Land): void {
    for (const known of [this.places, this.blocks, this.deposits]) known.clear();
    for (const [name, at] of places) this.places.set(name, new Vec3(...at));
    for (const block of blocks) this.blocks.add(block);
    for (const { at: place, ...rest } of deposits) {
      const at = new Vec3(...place);
      this.deposits.set(`${at} ${rest.item}`, { at, ...rest });
    }
    this.works.all = works;
  }

  /** Notes that she has taken things of others, or with a negative number returned them. */
  borrow(item: string, count: number): void {
    const all = (this.borrowed.get(item) ?? 0) + count;
    if (all > 0) this.borrowed.set(item, all);
    else this.borrowed.delete(item);
  }

  private get all(): z.infer<typeof WorldsSchema> {
    return { worlds: [...this.others, this.world] };
  }

  private get world(): World {
    const lands = new Map(this.elsewhere).set(this.dimension, this.land);
    return {
      ...(lands.get('overworld') ?? LandSchema.parse({})),
      seed: this.seed,
      borrowed: [...this.borrowed],
      nether: lands.get('nether'),
      end: lands.get('end'),
    };
  }

  private get land(): Land {
    return {
      places: [...this.places].map(([name, { x, y, z }]) => [name, [x, y, z]]),
      blocks: [...this.blocks].slice(-MAX_BLOCKS),
      works: [...this.works.all],
      deposits: [...this.deposits.values()]
        .slice(-MAX_DEPOSITS)
        .map(({ at: { x, y, z }, ...rest }) => ({ at: [x, y, z], ...rest })),
    };
  }

  /** Reports changes, so that little is lost in a crash. */
  private save(): void {
    const { all } = this;
    const text = JSON.stringify(all);
    if (text === this.saved) return;
    this.saved = text;
    this.onChange(all);
  }

  end(): void {
    clearInterval(this.timer);
    this.save();
  }
}
