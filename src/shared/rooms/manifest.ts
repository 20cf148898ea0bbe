import { z } from 'zod';
import { clamp } from '../numbers';
import { HEX_COLOUR } from './colour';
import { PARTICLE_KINDS, PLACEMENTS, ROOM_EDITOR_GROUPS, ROOM_PRESET_IDS, SLOT_IDS } from './names';
import {
  CODE_PATTERN_IDS,
  PATTERN_ID_RE,
  PATTERN_SURFACES,
  PLAIN_PATTERN,
} from './patterns/definitions';

export const KEZLINK_ROOM_FORMAT = 'kez-room';

const CANVAS_MAX = 4096;

/** A field that is left out where it isn't right. */
const spare = <T extends z.ZodType>(schema: T) => schema.optional().catch(undefined);

interface Limits {
  /** How many entries are looked at, wrong ones among them. */
  examined?: number;
  /** How many right ones are kept. */
  kept?: number;
}
/** The right entries of a list; a list without any is left out. */
const spareList = <T extends z.ZodType>(entry: T, { examined, kept }: Limits) =>
  spare(
    z.array(z.unknown()).transform((list) => {
      const right = list.slice(0, examined).flatMap((value) => {
        const { success, data } = entry.safeParse(value);
        return success ? [data as z.output<T>] : [];
      });
      return right.length > 0 ? right.slice(0, kept) : undefined;
    }),
  );

const Flag = spare(z.literal(true));
const Positive = z.number().positive();
const Colour = z.string().regex(HEX_COLOUR);
const LowerColour = Colour.toLowerCase();
const words = (max: number) => z.string().max(max).trim().min(1);

/** Left, top, width and height. */
const Box = z.tuple([z.number(), z.number(), Positive, Positive]);
const Coord = z
  .number()
  .min(-CANVAS_MAX)
  .max(2 * CANVAS_MAX);
const Point = z.tuple([Coord, Coord]);
const Polygon = z.array(Point).min(3).max(64);
const Polygons = spareList(Polygon, { kept: 24 });
const Segment = z
  .tuple([Coord, Coord, Coord, Coord])
  .refine(([x1, y1, x2, y2]) => Math.hypot(x2 - x1, y2 - y1) >= 1);
export type Box = z.output<typeof Box>;
export type Point = z.output<typeof Point>;
export type Polygon = z.output<typeof Polygon>;
export type Segment = z.output<typeof Segment>;

/** Whether it names a picture inside of a pack. */
export const isSafeRoomPackPath = (value: unknown) =>
  typeof value === 'string' &&
  value.length <= 200 &&
  /\.(webp|png)$/i.test(value) &&
  !/[\\:]/.test(value) &&
  !value.includes('\0') &&
  value.split('/').every((segment) => !['', '.', '..'].includes(segment));
const PackPath = z.string().refine(isSafeRoomPackPath);

const ParticleSpec = z.object({
  kind: z.enum(PARTICLE_KINDS),
  density: spare(Positive.transform((density) => clamp(density, 0.1, 3))),
  area: spare(Box),
  /** Outside, they are seen through the window's glass. */
  where: spare(z.enum(['outside', 'scene'])),
  /** Rain runs down the glass too. */
  glass: Flag,
  colour: spare(LowerColour),
  wind: spare(z.number().transform((wind) => clamp(wind, -1, 1))),
});
export type ParticleSpec = z.output<typeof ParticleSpec>;

const QuadLength = Positive.lt(100_000);
const QuadOffset = z.number().gt(-100_000).lt(100_000);
const PatternQuad = z.object({
  /** Top left, top right, bottom right and bottom left of the plane, in pixels of the picture. */
  quad: z.tuple([Point, Point, Point, Point]),
  /** How wide and high the plane is when seen flat. */
  size: spare(z.tuple([QuadLength, QuadLength])),
  /** Where the pattern begins, so that neighbouring planes join. */
  uv: spare(z.tuple([QuadOffset, QuadOffset])),
});
export type PatternQuad = z.output<typeof PatternQuad>;
const PatternQuads = spareList(PatternQuad, { examined: 16 });

const Frame = z
  .object({
    src: PackPath,
    /** White where the tint applies. */
    mask: PackPath.optional(),
    glow: PackPath.optional(),
    effect: spare(z.enum(['flicker', 'pulse'])),
    /** The glow takes the colour of the piece. */
    glowTint: Flag,
    /** How much brighter a lamp makes all that is around it; black is no brighter. */
    light: spare(PackPath),
    particles: spareList(ParticleSpec, { examined: 4 }),
    /** White where the window's glass is. */
    glass: PackPath.optional(),
    patternQuads: PatternQuads,
  })
  .transform((frame) => ({ ...frame, glowTint: frame.glow ? frame.glowTint : undefined }));
export type Frame = z.output<typeof Frame>;

const SurfaceTop = z.object({
  area: Polygon,
  /** What is drawn again in front of the items that stand there. */
  lip: spare(Polygon),
  /** How far items sink in. */
  sink: spare(Positive.lt(200)),
});

const PatternId = z.string().regex(PATTERN_ID_RE);

/** What only a piece that can be recoloured has. */
const tintableFields = {
  patternSurface: spare(z.enum(PATTERN_SURFACES)),
  /** An empty list offers none; without a list, the surface decides. */
  patterns: spare(
    z.array(z.unknown()).transform((list) => {
      const ids = list.flatMap((id) => PatternId.safeParse(id).data ?? []);
      return [...new Set(ids)].filter((id) => id !== PLAIN_PATTERN).slice(0, 40);
    }),
  ),
  patternQuads: PatternQuads,
  patternScale: spare(z.number().min(0.1).max(10)),
  defaultPattern: spare(PatternId),
  defaultAccent: spare(LowerColour),
  /** A light that may go through all colours. */
  cycle: Flag,
};
const UNTINTED = Object.fromEntries(Object.keys(tintableFields).map((key) => [key, undefined]));

const Component = z
  .object({
    id: z.string().regex(/^[a-z0-9][a-z0-9_-]{0,63}$/i),
    slot: z.enum([...SLOT_IDS, 'item']),
    name: words(80),
    frames: z.object({ day: Frame, dusk: Frame.optional(), night: Frame.optional() }),
    tintable: Flag,
    defaultTint: spare(Colour),
    placement: spare(z.enum(PLACEMENTS)),
    /** Where its picture lies; of an item, only the size counts. */
    box: Box.optional(),
    z: spare(z.number()),
    /** Where items stand: a line if the height is 0. */
    surfaces: spareList(z.tuple([z.number(), z.number(), Positive, z.number().nonnegative()]), {
      kept: 16,
    }),
    surfaceLines: spareList(Segment, { kept: 32 }),
    surfaceAreas: Polygons,
    surfaceTops: spareList(SurfaceTop, { examined: 24 }),
    /** What it covers, so that no item goes there. */
    blocks: spare(
      z
        .object({ floor: Polygons, wall: Polygons })
        .transform((blocks) => (blocks.floor || blocks.wall ? blocks : undefined)),
    ),
    /** How far above the bottom of its picture an item touches the ground. */
    foot: spare(Positive.lt(1000)),
    swatches: spareList(LowerColour, { kept: 12 }),
    accentSwatches: spareList(LowerColour, { kept: 12 }),
    /** The picture fills the box and is cropped. */
    fit: spare(z.literal('cover')),
    /** What stays in view when it is cropped. */
    focus: spare(z.tuple([z.number().min(0).max(1), z.number().min(0).max(1)])),
    ...tintableFields,
  })
  .refine(
    ({ tintable, frames }) =>
      !tintable || Object.values(frames).every((frame) => !frame || frame.mask),
  )
  .transform((component): typeof component => ({
    ...component,
    fit: component.box && !component.tintable ? component.fit : undefined,
    ...(!component.tintable && UNTINTED),
  }));
export type Component = z.output<typeof Component>;

const Slot = z.object({
  z: z.number(),
  /** The first is the usual one. */
  options: z.array(z.string()).min(1),
  optional: Flag,
  group: spare(z.enum(ROOM_EDITOR_GROUPS)),
  label: spare(words(40)),
});

const PatternTile = z.object({
  id: PatternId.refine((id) => id !== PLAIN_PATTERN && !CODE_PATTERN_IDS.includes(id)),
  name: words(40),
  adjective: words(40),
  tile: PackPath,
  period: z.tuple([z.number().min(4).max(2048), z.number().min(4).max(2048)]),
  surfaces: spareList(z.enum(PATTERN_SURFACES), {}).pipe(z.array(z.enum(PATTERN_SURFACES))),
});

const CanvasLength = Positive.max(CANVAS_MAX);
const Manifest = z
  .object({
    format: z.literal(KEZLINK_ROOM_FORMAT),
    version: z.literal(1),
    id: z.enum(ROOM_PRESET_IDS),
    /** Names the place to her, as "a cosy attic". */
    place: z.string().trim().min(1),
    canvas: z.tuple([CanvasLength, CanvasLength]),
    /** Where she stands: the bottom centre of her figure. */
    avatar: z.object({ x: z.number(), y: z.number(), height: Positive }),
    slots: z.partialRecord(z.enum(SLOT_IDS), Slot),
    components: z.array(Component).max(400),
    floor: spare(Box),
    /** With them, the floor is seen in perspective. */
    floorAreas: Polygons,
    wallAreas: Polygons,
    horizon: spare(Coord),
    /** What the interface is coloured like above the room. */
    overlay: spare(z.object({ day: spare(Colour), dusk: spare(Colour), night: spare(Colour) })),
    patternTiles: spareList(PatternTile, { examined: 24 }).transform((tiles) =>
      tiles?.filter(({ id }, index) => tiles.findIndex((tile) => tile.id === id) === index),
    ),
  })
  .refine(({ components, slots }) => {
    const slotOf = new Map(components.map(({ id, slot }) => [id, slot]));
    const fits = Object.entries(slots).every(([slot, { options }]) =>
      options.every((id) => slotOf.get(id) === slot),
    );
    return fits && slotOf.size === components.length;
  });
export type RoomManifest = z.output<typeof Manifest>;

/** What a pack says about its room; null if it can't be drawn. */
export const parseRoomManifest = (value: unknown): RoomManifest | null =>
  Manifest.safeParse(value).data ?? null;
