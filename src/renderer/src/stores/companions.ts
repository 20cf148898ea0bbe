import type { Character } from '#shared/character';
import { useDataStore } from './dataStore';

const find = (characters: readonly Character[], id: string | null | undefined) =>
  characters.find((companion) => companion.id === id);

/** A companion as she is now; undefined for one who isn't here, or isn't known yet. */
export const useCompanion = (id: string | null | undefined): Character | undefined =>
  useDataStore(({ characters }) => find(characters, id));

/** The same, asked for once. */
export const companionOf = (id: string | null | undefined): Character | undefined =>
  find(useDataStore.getState().characters, id);
