import { useEffect, useState } from 'react';
import type { LibraryResult, LibraryView } from '#shared/faces/avatarLibrary';
import { useT } from '../../i18n/lang';
import { follow } from '../../link/follow';
import { kez } from '../../link/kez';
import { useReport } from '../../stores/useReport';
import { useRunningWork } from '../../stores/useRunningWork';
import { refusalText } from './copy';

/** The change in progress: an avatar's id, or "add" for a new one. */
type Change = string | 'add';

/**
 * Returns a companion's avatars in the hosted library. `view` is `null` until loaded. With `sync`,
 * the owner's avatars are synchronised first.
 */
export function useLibrary(characterId: string, { sync = false } = {}) {
  const t = useT();
  const [view, setView] = useState<LibraryView | null>(null);
  // An upload may take minutes.
  const [busy, setBusy] = useRunningWork<Change>(`${characterId}:avatars`);
  const [error, setError] = useState<string | null>(null);
  const report = useReport(setError);

  useEffect(
    () =>
      follow(
        (listener) =>
          kez.onAvatarLibrary((changed) => {
            if (changed.characterId === characterId) listener(changed.view);
          }),
        () => kez.avatarLibraryList(characterId, { sync }),
        setView,
      ),
    [characterId, sync],
  );

  /** Runs a change, unless another one is in progress. */
  async function change(what: Change, work: () => Promise<LibraryResult>): Promise<void> {
    if (busy) return;
    setBusy(what);
    setError(null);
    const answer = await work().catch((): LibraryResult => ({ ok: false, error: 'server' }));
    if (answer.ok) setView(answer.view);
    else {
      report(t(refusalText(answer.error)));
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
