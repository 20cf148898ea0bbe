import type { AnimaTrigger } from '#shared/faces/anima';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';

/** Has a companion's look for the room made, and tells how far it is. */
export function useLookState(characterId: string | null, trigger: AnimaTrigger) {
  const status = useFollowed(
    `${trigger} ${characterId}`,
    (take) =>
      kez.onKezlinkAnima((now) => {
        if (now.characterId === characterId) take(now);
      }),
    // Nothing is to be made for nobody.
    () =>
      characterId ? kez.kezlinkAnimaPrepare(characterId, trigger) : new Promise<never>(() => {}),
  );
  return status?.state ?? 'idle';
}
