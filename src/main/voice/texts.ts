import { z } from 'zod';

/** A text that a service tells, cut to this length; null for anything else, and for a blank one. */
export const told = (max: number) =>
  z
    .string()
    .trim()
    .min(1)
    .transform((text) => text.slice(0, max))
    .nullish()
    .transform((text) => text ?? null)
    .catch(null);
