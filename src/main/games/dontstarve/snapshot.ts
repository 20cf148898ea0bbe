import { z } from 'zod';
import type { DstSnapshot } from '#shared/dontstarve/snapshot';
import { SnapshotSchema } from '../dashboards';

const prefab = z.string().max(64);
const number = z.number().default(0);

export const DstSnapshotSchema: z.ZodType<DstSnapshot> = SnapshotSchema.extend({
  game: z.literal('dontstarve'),
  prefab: prefab.default(''),
  health: number,
  healthMax: number,
  hunger: number,
  hungerMax: number,
  sanity: number,
  sanityMax: number,
  day: z.number().default(1),
  season: z.string().max(16).default(''),
  phase: z.string().max(16).default(''),
  temperature: z.number().default(20),
  held: prefab.nullable().default(null),
  x: number,
  z: number,
  items: z
    .array(z.object({ prefab, count: z.number().min(0).default(1) }))
    .max(128)
    .default([]),
}).strip();
