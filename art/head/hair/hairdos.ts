/*
 * Collects the hairdos in one table, in which headLayers looks up the name that a head gives as
 * worn.
 */
import { bob } from './bob';
import { beanie, headscarf, turban } from './covered';
import { afro, braids, curlyLong, curlyShort, locs } from './curly';
import { curtains, fringe, straight, waves } from './long';
import { BALD, buzz, pixie, quiff, sidePart, slick, windswept, wreath } from './short';
import { bun, plaits, ponytail, twoBuns } from './tied';

export const HAIRDOS = {
  bob,
  pixie,
  sidePart,
  quiff,
  slick,
  buzz,
  windswept,
  wreath,
  bald: BALD,
  straight,
  fringe,
  waves,
  curtains,
  ponytail,
  bun,
  twoBuns,
  plaits,
  afro,
  curlyLong,
  curlyShort,
  locs,
  braids,
  headscarf,
  turban,
  beanie,
};
/**
 * Taken from the keys, so a new entry can be worn at once, and removing one makes heads that name
 * it fail to compile.
 */
export type HairdoName = keyof typeof HAIRDOS;
