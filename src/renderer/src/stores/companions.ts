import type { Character } from '#shared/character';
import type { BotStatus } from '#shared/ipc/games/bots';
import { useDataStore } from './dataStore';

const find = (characters: readonly Character[], id: string | null | undefined) =>
  characters.find((companion) => companion.id === id);

/** A companion as she is now; undefined for one who isn't here, or isn't known yet. */
export const useCompanion = (id: string | null | undefined): Character | undefined =>
  useDataStore(({ characters }) => find(characters, id));

/** The same, asked for once. */
export const companionOf = (id: string | null | undefined): Character | undefined =>
  find(useDataStore.getState().characters, id);

/** How a companion fares in a game that she was called into; undefined without one. */
export const useGameStatus = (id: string): BotStatus | undefined =>
  useDataStore(({ summons }) => summons[id]);

/** A failed or ended session leaves a status behind as well. */
const plays = (status: BotStatus | undefined): boolean =>
  status?.kind === 'online' || status?.kind === 'connecting';

/** Whether a companion is in a game, or on the way there. */
export const isInGame = (id: string): boolean => plays(useDataStore.getState().summons[id]);
export const useInGame = (id: string): boolean => plays(useGameStatus(id));
