import { z } from 'zod';

const NAME_MAX = 60;

/** A name for the prompts of other companions: whoever shares somebody could have it go on there. */
export const shortName = (name: string): string =>
  [...name.replace(/[\s\p{Cc}]+/gu, ' ').trim()].slice(0, NAME_MAX).join('');

/** The other companions on a call. */
export const PeersSchema = z.array(z.string().transform(shortName)).max(16);
