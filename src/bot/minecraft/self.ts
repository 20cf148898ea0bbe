import type { Bot } from 'mineflayer';
import type { Company } from './company';
import type { Creatures } from './creatures';
import type { Kept } from './kept';
import type { Claims } from './land/claims';
import type { Land } from './land/land';
import type { Landmarks } from './land/landmarks';
import type { Places } from './land/places';
import type { Legs } from './legs/legs';

/** All that she is and knows in a world, for whatever she does there. */
export interface Self {
  bot: Bot;
  /** Who else is there. */
  company: Company;
  creatures: Creatures;
  /** Where things are. */
  land: Land;
  /** Whose they are. */
  claims: Claims;
  /** What stands around her that is worth a word. */
  landmarks: Landmarks;
  /** What she has a name for. */
  places: Places;
  /** Brings her anywhere. Whatever else she does waits for `legs.free` while a reflex has her body. */
  legs: Legs;
  /** What outlasts a lost connection. */
  kept: Kept;
  /** How far she is with what she does, for her to read: "5 of 12 oak log". Each deed begins without. */
  progress: () => string;
}
