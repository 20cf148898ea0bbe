import { z } from 'zod';
import { MC_DASH_MAP_SIZE, type McSnapshot } from '#shared/minecraft/snapshot';
import { SnapshotSchema } from '../dashboards';

const ItemSchema = z.object({
  name: z.string().min(1).max(64),
  count: z.int().min(0).max(6400),
  slot: z.int().min(0).max(63),
});

export const McSnapshotSchema: z.ZodType<McSnapshot> = SnapshotSchema.extend({
  game: z.literal('minecraft'),
  dimension: z.string().max(32).default('overworld'),
  pos: z.object({ x: z.number(), y: z.number(), z: z.number() }),
  yaw: z.number().default(0),
  health: z.number().min(0).max(20).default(0),
  food: z.number().min(0).max(20).default(0),
  held: z.string().max(64).nullable().default(null),
  items: z.array(ItemSchema).max(64).default([]),
  map: z
    .object({ size: z.int().min(3).max(MC_DASH_MAP_SIZE), cells: z.string().max(8192) })
    .nullable()
    .default(null),
}).strip();
