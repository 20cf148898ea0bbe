import { useEffect } from 'react';
import type { DstSurvivorPick } from '#shared/dontstarve/survivors';
import { kez } from '../../link/kez';
import { inProfile, profileStore } from '../../link/profileStore';

interface Choice {
  /** The character she plays. */
  pick?: DstSurvivorPick;
  /** She is choosing, or her earlier choice is loading. */
  isOpen: boolean;
}

/** The choices of companions that were loaded. */
const useChoices = profileStore<Readonly<Record<string, Choice>>>({});
const { getState: get, setState: set } = useChoices;

/** Shows `pick` until the answer arrives, and `fallback` if the request fails. */
function awaitPick(
  characterId: string,
  answer: Promise<DstSurvivorPick>,
  { pick, isOpen }: Choice,
  fallback = pick,
): void {
  set({ [characterId]: { pick, isOpen } });
  inProfile(answer).then(
    (pick) => set({ [characterId]: { pick, isOpen: false } }),
    () => set({ [characterId]: { pick: fallback, isOpen: false } }),
  );
}

/** Returns a companion's character. If she has none yet, she chooses one now. */
export function useSurvivor(characterId: string) {
  const { pick, isOpen = false } = useChoices((choices) => choices[characterId]) ?? {};
  useEffect(() => {
    const { pick, isOpen } = get()[characterId] ?? {};
    if (!isOpen) awaitPick(characterId, kez.dstSurvivorGet(characterId), { pick, isOpen: true });
  }, [characterId]);
  /** Sets the character; `null` lets her choose again. */
  function choose(prefab: string | null) {
    const answer = kez.dstSurvivorSet(characterId, prefab);
    if (prefab === null) awaitPick(characterId, answer, { isOpen: true });
    else {
      const userPick = { prefab, source: 'user', reason: '' } as const;
      awaitPick(characterId, answer, { pick: userPick, isOpen: false }, pick);
    }
  }
  return { pick, isOpen, choose };
}
