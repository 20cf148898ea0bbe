import { useEffect, useState } from 'react';
import type { CharacterOverview } from '#shared/browse';
import type { Character } from '#shared/character';
import { kez } from '../link/kez';

/** Returns further details of a companion from the main process; `null` until loaded. */
export function useOverviewInfo({ id, shared }: Character): CharacterOverview | null {
  const [info, setInfo] = useState<CharacterOverview | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: sharing may change the creator's name
  useEffect(() => {
    let isUnmounted = false;
    kez.charsOverviewInfo(id).then(
      (found) => isUnmounted || setInfo(found),
      // Ignore the error: the page works without these details.
      () => {},
    );
    return () => {
      isUnmounted = true;
    };
  }, [id, shared]);
  return info;
}
