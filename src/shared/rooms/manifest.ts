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

/** An optional field that is dropped if it is invalid. */
const optional = <T extends z.ZodType>(schema: T) => schema.optional().catch(undefined);

interface Limits {
  /** How many entries are checked, including invalid ones. */
  examined?: number;
  /** How many valid entries are kept. */
  kept?: number;
}
/** A list without its invalid entries. It is dropped if none is left. */
const optionalList = <T extends z.ZodType>(entry: T, { examined, kept }: Limits) =>
  optional(
    z.array(z.unknown()).transform((list) => {
      const right = list.slice(0, examined).flatMap((value) => {
        const { success, data } = entry.safeParse(value);
        return success ? [data as z.output<T>] : [];
      });
      return right.length > 0 ? right.slice(0, kept) : undefined;
    }),
  );

const Flag = optional(z.literal(true));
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
const Polygons = optionalList(Polygon, { kept: 24 });
const Segment = z
  .tuple([Coord, Coord, Coord, Coord])
  .refine(([x1, y1, x2, y2]) => Math.hypot(x2 - x1, y2 - y1) >= 1);
export type Box = z.output<typeof Box>;
export type Point = z.output<typeof Point>;
export type Polygon = z.output<typeof Polygon>;
export type Segment = z.output<typeof Segment>;

/** Whether a path is a picture inside a pack. */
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
  density: optional(Positive.transform((density) => clamp(density, 0.1, 3))),
  area: optional(Box),
  /** "outside" particles are seen through the window. */
  where: optional(z.enum(['outside', 'scene'])),
  /** Whether rain also runs down the glass. */
  glass: Flag,
  colour: optional(LowerColour),
  wind: optional(z.number().transform((wind) => clamp(wind, -1, 1))),
});
export type ParticleSpec = z.output<typeof ParticleSpec>;

const QuadLength = Positive.lt(100_000);
const QuadOffset = z.number().gt(-100_000).lt(100_000);
const PatternQuad = z.object({
  /** The plane's corners in pixels of the picture, clockwise from the top left. */
  quad: z.tuple([Point, Point, Point, Point]),
  /** The width and height of the plane when seen flat. */
  size: optional(z.tuple([QuadLength, QuadLength])),
  /** The pattern's offset, so that neighbouring planes join. */
  uv: optional(z.tuple([QuadOffset, QuadOffset])),
});
export type PatternQuad = z.output<typeof PatternQuad>;
const PatternQuads = optionalList(PatternQuad, { examined: 16 });

const Frame = z
  .object({
    src: PackPath,
    /** White where the tint applies. */
    mask: PackPath.optional(),
    glow: PackPath.optional(),
    effect: optional(z.enum(['flicker', 'pulse'])),
    /** Whether the glow takes the colour of the piece. */
    glowTint: Flag,
    /** How much a lamp brightens its surroundings. Black adds no light. */
    light: optional(PackPath),
    particles: optionalList(ParticleSpec, { examined: 4 }),
    /** White where the window's glass is. */
    glass: PackPath.optional(),
    patternQuads: PatternQuads,
  })
  .transform((frame) => ({ ...frame, glowTint: frame.glow ? frame.glowTint : undefined }));
export type Frame = z.output<typeof Frame>;

const SurfaceTop = z.object({
  area: Polygon,
  /** The part that is drawn again in front of the items. */
  lip: optional(Polygon),
  /** How far items sink in. */
  sink: optional(Positive.lt(200)),
});

const PatternId = z.string().regex(PATTERN_ID_RE);

/** Fields that only pieces with a changeable colour have. */
const tintableFields = {
  patternSurface: optional(z.enum(PATTERN_SURFACES)),
  /** The allowed patterns. Without a list, the surface decides. */
  patterns: optional(
    z.array(z.unknown()).transform((list) => {
      const ids = list.flatMap((id) => PatternId.safeParse(id).data ?? []);
      return [...new Set(ids)].filter((id) => id !== PLAIN_PATTERN).slice(0, 40);
    }),
  ),
  patternQuads: PatternQuads,
  patternScale: optional(z.number().min(0.1).max(10)),
  defaultPattern: optional(PatternId),
  defaultAccent: optional(LowerColour),
  /** Whether the light can cycle through all colours. */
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
    defaultTint: optional(Colour),
    placement: optional(z.enum(PLACEMENTS)),
    /** The position of its picture. For items, only the size counts. */
    box: Box.optional(),
    z: optional(z.number()),
    /** Where items can be placed: a line if the height is 0. */
    surfaces: optionalList(z.tuple([z.number(), z.number(), Positive, z.number().nonnegative()]), {
      kept: 16,
    }),
    surfaceLines: optionalList(Segment, { kept: 32 }),
    surfaceAreas: Polygons,
    surfaceTops: optionalList(SurfaceTop, { examined: 24 }),
    /** The areas that it covers, where no item can be placed. */
    blocks: optional(
      z
        .object({ floor: Polygons, wall: Polygons })
        .transform((blocks) => (blocks.floor || blocks.wall ? blocks : undefined)),
    ),
    /** How far above the bottom of its picture an item touches the ground. */
    foot: optional(Positive.lt(1000)),
    swatches: optionalList(LowerColour, { kept: 12 }),
    accentSwatches: optionalList(LowerColour, { kept: 12 }),
    /** Whether the picture fills the box and is cropped. */
    fit: optional(z.literal('cover')),
    /** The point that stays visible when the picture is cropped. */
    focus: optional(z.tuple([z.number().min(0).max(1), z.number().min(0).max(1)])),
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
  /** The first is the default. */
  options: z.array(z.string()).min(1),
  optional: Flag,
  group: optional(z.enum(ROOM_EDITOR_GROUPS)),
  label: optional(words(40)),
});

const PatternTile = z.object({
  id: PatternId.refine((id) => id !== PLAIN_PATTERN && !CODE_PATTERN_IDS.includes(id)),
  name: words(40),
  adjective: words(40),
  tile: PackPath,
  period: z.tuple([z.number().min(4).max(2048), z.number().min(4).max(2048)]),
  surfaces: optionalList(z.enum(PATTERN_SURFACES), {}).pipe(z.array(z.enum(PATTERN_SURFACES))),
});

const CanvasLength = Positive.max(CANVAS_MAX);
const Manifest = z
  .object({
    format: z.literal(KEZLINK_ROOM_FORMAT),
    version: z.literal(1),
    id: z.enum(ROOM_PRESET_IDS),
    /** The place in words for the companion, such as "a cosy attic". */
    place: z.string().trim().min(1),
    canvas: z.tuple([CanvasLength, CanvasLength]),
    /** The bottom centre of the companion. */
    avatar: z.object({ x: z.number(), y: z.number(), height: Positive }),
    slots: z.partialRecord(z.enum(SLOT_IDS), Slot),
    components: z.array(Component).max(400),
    floor: optional(Box),
    /** With these, the floor is drawn in perspective. */
    floorAreas: Polygons,
    wallAreas: Polygons,
    horizon: optional(Coord),
    /** The colours of the interface above the room. */
    overlay: optional(
      z.object({ day: optional(Colour), dusk: optional(Colour), night: optional(Colour) }),
    ),
    patternTiles: optionalList(PatternTile, { examined: 24 }).transform((tiles) =>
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

/** Returns a pack's manifest; `null` if it is invalid. */
export const parseRoomManifest = (value: unknown): RoomManifest | null =>
  Manifest.safeParse(value).data ?? null;
