import type { Character } from '#shared/character';
import type { BotStatus } from '#shared/ipc/games/bots';
import { useDataStore } from './dataStore';

const find = (characters: readonly Character[], id: string | null | undefined) =>
  characters.find((companion) => companion.id === id);

/** Returns a companion and follows her changes; `undefined` if she is missing or not loaded yet. */
export const useCompanion = (id: string | null | undefined): Character | undefined =>
  useDataStore(({ characters }) => find(characters, id));

/** Returns a companion without following her changes, for use outside of rendering. */
export const companionOf = (id: string | null | undefined): Character | undefined =>
  find(useDataStore.getState().characters, id);

/** Returns the status of a companion's game; `undefined` without one. */
export const useGameStatus = (id: string): BotStatus | undefined =>
  useDataStore(({ summons }) => summons[id]);

/** Failed and ended sessions have a status too. */
const isPlaying = (status: BotStatus | undefined): boolean =>
  status?.kind === 'online' || status?.kind === 'connecting';

/** Tells whether a companion is in a game or joining one. */
export const isInGame = (id: string): boolean => isPlaying(useDataStore.getState().summons[id]);
export const useInGame = (id: string): boolean => isPlaying(useGameStatus(id));
