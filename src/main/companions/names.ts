import { z } from 'zod';

const NAME_MAX = 60;

/**
 * Shortens a name for the prompts of other companions, where a long one could carry instructions.
 */
export const shortName = (name: string): string =>
  [...name.replace(/[\s\p{Cc}]+/gu, ' ').trim()].slice(0, NAME_MAX).join('');

/** The other companions on a call. */
export const PeersSchema = z.array(z.string().transform(shortName)).max(16);
