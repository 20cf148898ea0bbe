import { useEffect, useState } from 'react';
import type { LibraryResult, LibraryView } from '#shared/faces/avatarLibrary';
import { follow } from '../../link/follow';
import { kez } from '../../link/kez';

/** What is changed just now: an avatar, by its id, or that there is one more. */
type Busy = string | 'add' | null;

/**
 * The avatars that the hosted service keeps of a companion; `view` is null until they are known. With
 * `sync` the owner's are brought in line first.
 */
export function useLibrary(characterId: string, { sync = false } = {}) {
  const [view, setView] = useState<LibraryView | null>(null);
  const [busy, setBusy] = useState<Busy>(null);
  const [error, setError] = useState<string | null>(null);

  useEffect(
    () =>
      follow(
        (take) =>
          kez.onAvatarLibrary((changed) => {
            if (changed.characterId === characterId) take(changed.view);
          }),
        () => kez.avatarLibraryList(characterId, { sync }),
        setView,
      ),
    [characterId, sync],
  );

  /** One change at a time. */
  async function change(what: Busy, work: () => Promise<LibraryResult>): Promise<void> {
    if (busy) return;
    setBusy(what);
    setError(null);
    const answer = await work().catch((): LibraryResult => ({ ok: false, error: 'server' }));
    if (answer.ok) setView(answer.view);
    else {
      setError(answer.error);
      await kez.avatarLibraryList(characterId, { fresh: true }).then(setView, () => {});
    }
    setBusy(null);
  }

  function reload(): void {
    setView(null);
    kez.avatarLibraryList(characterId, { sync }).then(setView, () => {});
  }

  return { view, busy, error, change, reload };
}
