import { useEffect } from 'react';
import type { DstSurvivorPick } from '#shared/dontstarve/survivors';
import { kez } from '../../link/kez';
import { inProfile, profileStore } from '../../link/profileStore';

interface Choice {
  /** Whom she plays. */
  pick?: DstSurvivorPick;
  /** She is choosing, or somebody asks whom she has chosen. */
  isOpen: boolean;
}

/** Of each companion who was asked. */
const useChoices = profileStore<Readonly<Record<string, Choice>>>({});
const { getState: get, setState: set } = useChoices;

/** Shows `pick` until the answer comes, and `otherwise` if none does. */
function take(
  characterId: string,
  answer: Promise<DstSurvivorPick>,
  { pick, isOpen }: Choice,
  otherwise = pick,
): void {
  set({ [characterId]: { pick, isOpen } });
  inProfile(answer).then(
    (pick) => set({ [characterId]: { pick, isOpen: false } }),
    () => set({ [characterId]: { pick: otherwise, isOpen: false } }),
  );
}

/** Whom a companion plays. Who hasn't chosen yet, does so now. */
export function useSurvivor(characterId: string) {
  const { pick, isOpen = false } = useChoices((choices) => choices[characterId]) ?? {};
  useEffect(() => {
    const { pick, isOpen } = get()[characterId] ?? {};
    if (!isOpen) take(characterId, kez.dstSurvivorGet(characterId), { pick, isOpen: true });
  }, [characterId]);
  /** Null leaves it to her again. */
  function choose(prefab: string | null) {
    const answer = kez.dstSurvivorSet(characterId, prefab);
    if (prefab === null) take(characterId, answer, { isOpen: true });
    else {
      const wanted = { prefab, source: 'user', reason: '' } as const;
      take(characterId, answer, { pick: wanted, isOpen: false }, pick);
    }
  }
  return { pick, isOpen, choose };
}
