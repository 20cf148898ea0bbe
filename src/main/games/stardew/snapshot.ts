import { z } from 'zod';
import type { StardewSnapshot } from '#shared/stardew/snapshot';
import { SnapshotSchema } from '../dashboards';

const number = z.number().default(0);
const text = z.string().max(64).default('');

export const StardewSnapshotSchema: z.ZodType<StardewSnapshot> = SnapshotSchema.extend({
  game: z.literal('stardew'),
  stamina: number,
  maxStamina: number,
  health: number,
  maxHealth: number,
  day: number,
  time: number,
  timeText: text,
  season: text,
  weather: text,
  year: z.number().default(1),
  gold: number,
  location: text,
  x: number,
  y: number,
  sleeping: z.boolean().default(false),
  held: z.string().max(64).nullable().default(null),
  items: z
    .array(z.object({ slot: z.int(), name: z.string().max(64), count: z.number().default(1) }))
    .max(128)
    .default([]),
}).strip();
