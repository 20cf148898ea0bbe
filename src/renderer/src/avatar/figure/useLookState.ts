import type { AnimaTrigger } from '#shared/faces/anima';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';

/** Starts creating a companion's look for her room, and returns its state. */
export function useLookState(characterId: string | null, trigger: AnimaTrigger) {
  const current = useFollowed(
    `${trigger} ${characterId}`,
    (onStatus) =>
      kez.onKezlinkAnima((status) => {
        if (status.characterId === characterId) onStatus(status);
      }),
    // Without a companion, there is nothing to create.
    () =>
      characterId ? kez.kezlinkAnimaPrepare(characterId, trigger) : new Promise<never>(() => {}),
  );
  return current?.state ?? 'idle';
}
