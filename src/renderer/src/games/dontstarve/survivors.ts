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

function take(characterId: string, answer: Promise<DstSurvivorPick>): void {
  const { pick } = get()[characterId] ?? {};
  set({ [characterId]: { pick, isOpen: true } });
  inProfile(answer).then(
    (pick) => set({ [characterId]: { pick, isOpen: false } }),
    () => set({ [characterId]: { pick, isOpen: false } }),
  );
}

/** Whom a companion plays. Who hasn't chosen yet, does so now. */
export function useSurvivor(characterId: string) {
  const { pick, isOpen = false } = useChoices((choices) => choices[characterId]) ?? {};
  useEffect(() => {
    if (!get()[characterId]?.isOpen) take(characterId, kez.dstSurvivorGet(characterId));
  }, [characterId]);
  return {
    pick,
    isOpen,
    /** Null leaves it to her again. */
    choose: (prefab: string | null) => take(characterId, kez.dstSurvivorSet(characterId, prefab)),
  };
}
