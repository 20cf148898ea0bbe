import { z } from 'zod';

const NAME_MAX = 60;

/** Characters that turn the direction of the text after them. */
const TURNS_TEXT = /[\u202a-\u202e\u2066-\u2069]/g;

/**
 * Shortens a name for the prompts of other companions, where a long one could carry instructions.
 */
export const shortName = (name: string): string =>
  [
    ...name
      .replace(TURNS_TEXT, '')
      .replace(/[\s\p{Cc}]+/gu, ' ')
      .trim(),
  ]
    .slice(0, NAME_MAX)
    .join('');

/** The other companions on a call. */
export const PeersSchema = z.array(z.string().transform(shortName)).max(16);
