import { z } from 'zod';

/**
 * Parses an optional text from a service, cut to `max` characters. Anything else becomes `null`.
 */
export const optionalText = (max: number) =>
  z
    .string()
    .trim()
    .min(1)
    .transform((text) => text.slice(0, max))
    .nullish()
    .transform((text) => text ?? null)
    .catch(null);
