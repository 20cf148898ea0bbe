import { useMemo } from 'react';
import type { Character } from '#shared/character';
import { countsAsHomeSlot } from '#shared/homeSlots';
import { useDataStore } from './dataStore';
import { useLibraryStateStore } from './libraryStore';

type Met = Pick<Character, 'last_launched' | 'last_chatted' | 'created'>;

/** Returns when the user last talked to or played with a companion; empty if never. */
export const lastMet = (c: Met) => [c.last_launched ?? '', c.last_chatted ?? ''].sort()[1] ?? '';

const newestFirst = (a: string, b: string) => (a === b ? 0 : a < b ? 1 : -1);

/** Sorts companions by the last meeting. Those never met follow, newest first. */
export const railParty = <C extends Met>(companions: readonly C[]): C[] =>
  companions.toSorted(
    (a, b) => newestFirst(lastMet(a), lastMet(b)) || newestFirst(a.created, b.created),
  );

/** Returns the companions on the home screen, in the order of the rail. */
export function useHomeCompanions(): Character[] {
  const characters = useDataStore((state) => state.characters);
  const currentUserId = useDataStore((state) => state.scope);
  const addedDefaultIds = useLibraryStateStore((state) => state.addedDefaultIds);
  const addedWorldIds = useLibraryStateStore((state) => state.addedWorldIds);
  return useMemo(() => {
    const library = { currentUserId, addedDefaultIds, addedWorldIds };
    return railParty(characters.filter((c) => countsAsHomeSlot(c, library)));
  }, [characters, currentUserId, addedDefaultIds, addedWorldIds]);
}
