import { z } from 'zod';

// What the helper in the game tells. The game writes an empty object as a list.

const record = <Value extends z.ZodType>(value: Value) =>
  z.preprocess(
    (told) => (Array.isArray(told) ? {} : told),
    z.record(z.string(), value).default({}),
  );

const ItemSchema = z.object({
  /** Its number in the game. */
  g: z.number(),
  p: z.string(),
  /** What it is good for. */
  f: z.array(z.string()).default([]),
  q: z.number().default(1),
  /** How fresh it is, up to 1. */
  s: z.number().optional(),
});
export type Item = z.infer<typeof ItemSchema>;

const ThingSchema = z.object({
  g: z.number(),
  p: z.string(),
  /** From where she stands. */
  x: z.number(),
  z: z.number(),
  f: z.array(z.string()).default([]),
  /** Only people have a name. */
  n: z.string().optional(),
  /** Whose body it is. */
  u: z.string().optional(),
  q: z.number().default(1),
  h: z.number().optional(),
  /** Whom it goes for. */
  t: z.number().optional(),
  /** What somebody does, and to what. */
  a: z.string().optional(),
  at: z.string().optional(),
  hold: z.string().optional(),
  hu: z.number().optional(),
  sa: z.number().optional(),
  /** Whether a player stands in the dark, which kills. */
  dark: z.boolean().default(false),
});
export type Thing = z.infer<typeof ThingSchema>;

const SelfSchema = z.object({
  x: z.number(),
  z: z.number(),
  hp: z.number(),
  hpmax: z.number(),
  hunger: z.number(),
  hungermax: z.number(),
  sanity: z.number(),
  sanitymax: z.number(),
  temp: z.number().default(20),
  freezing: z.boolean().default(false),
  overheating: z.boolean().default(false),
  follow: z.number().optional(),
  followd: z.number().optional(),
  inv: z.array(ItemSchema).default([]),
  equip: record(ItemSchema),
});

const WorldSchema = z.object({
  day: z.number(),
  phase: z.string(),
  season: z.string(),
  seasondays: z.number().default(0),
  raining: z.boolean().default(false),
  snowing: z.boolean().default(false),
  caves: z.boolean().default(false),
  /** Whether somebody plays there beside the host. Until the game restarts, an older helper doesn't say. */
  guests: z.boolean().default(true),
});

export const FrameSchema = z.object({
  full: z.boolean(),
  self: SelfSchema,
  /** One odd thing doesn't blind her. */
  ents: z
    .array(ThingSchema.nullable().catch(null))
    .default([])
    .transform((things) => things.filter((thing) => thing !== null)),
  gone: z.array(z.number()).default([]),
  world: WorldSchema,
});
export type Frame = z.infer<typeof FrameSchema>;

const text = z.string().default('');

export const HappeningSchema = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('spawned'), prefab: text, near: text, mod: text }),
  z.object({ kind: z.literal('spawnfailed'), reason: text }),
  z.object({ kind: z.literal('despawned'), reason: text }),
  z.object({ kind: z.literal('result'), id: z.string(), ok: z.boolean(), text }),
  z.object({ kind: z.literal('chat'), userid: text, name: text, text }),
  z.object({
    kind: z.literal('attacked'),
    label: text,
    isplayer: z.boolean().default(false),
    userid: text,
    healthpct: z.number().default(1),
  }),
  z.object({
    kind: z.literal('death'),
    x: z.number(),
    z: z.number(),
    cause: text,
    afflicter: z.string().optional(),
  }),
  z.object({ kind: z.literal('phase'), phase: text, day: z.number() }),
  z.object({
    kind: z.literal('survival'),
    what: z.string(),
    did: text,
    item: text,
    threat: text,
    player: text,
    userid: text,
  }),
  /** Others tell of the same, and more. */
  z.object({ kind: z.enum(['enterdark', 'enterlight', 'actionfailed']) }),
  /** What she has with her, for a body elsewhere; only the game reads it. */
  z.object({ kind: z.literal('bag'), items: z.unknown(), meters: z.unknown() }),
]);
export type Happening = z.infer<typeof HappeningSchema>;

export const CryForHelpSchema = z.object({ message: z.string() });
