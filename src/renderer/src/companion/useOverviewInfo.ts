import { useEffect, useState } from 'react';
import type { CharacterOverview } from '#shared/browse';
import type { Character } from '#shared/character';
import { kez } from '../link/kez';

/** What the main process knows of a companion beside her record; null until it has told. */
export function useOverviewInfo({ id, shared }: Character): CharacterOverview | null {
  const [info, setInfo] = useState<CharacterOverview | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is public may name somebody else
  useEffect(() => {
    let left = false;
    kez.charsOverviewInfo(id).then(
      (found) => left || setInfo(found),
      // The page shows what it has.
      () => {},
    );
    return () => {
      left = true;
    };
  }, [id, shared]);
  return info;
}
