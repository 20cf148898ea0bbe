import type { Bot } from 'mineflayer';
import type { Company } from './company';
import type { Creatures } from './creatures';
import type { Kept } from './kept';
import type { Claims } from './land/claims';
import type { Land } from './land/land';
import type { Landmarks } from './land/landmarks';
import type { Places } from './land/places';
import type { Legs } from './legs/legs';

/** Her body in a world, and what she knows of that world. */
export interface Self {
  bot: Bot;
  /** The other people. */
  company: Company;
  creatures: Creatures;
  /** Finds blocks. */
  land: Land;
  /** Decides what belongs to whom. */
  claims: Claims;
  /** What she mentions when it is near. */
  landmarks: Landmarks;
  /** The places that she has named. */
  places: Places;
  /** Moves her. Wait for `legs.untilFree` before other actions, since a reflex may control her body. */
  legs: Legs;
  /** What she remembers after a lost connection. */
  kept: Kept;
  /**
   * Returns the progress of the current deed for the model, such as "5 of 12 oak log". Each deed
   * resets it.
   */
  progress: () => string;
}
