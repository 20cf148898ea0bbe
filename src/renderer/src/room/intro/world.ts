import { fnv1a } from '#shared/fnv1a';

/** Returns the number of the world that a companion comes from. */
export const worldNumber = (characterId: string): number =>
  (fnv1a(characterId) % 900_000) + 100_000;
