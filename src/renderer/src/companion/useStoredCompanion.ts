import { useEffect, useState } from 'react';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { companionOf, useCompanion } from '../stores/companions';
import { refreshCharacter } from '../stores/dataStore';

/** Returns a companion. If she isn't in the profile yet, loads her from the hosted library. */
export function useStoredCompanion(id: string) {
  const companion = useCompanion(id);
  const [searched, setSearched] = useState<{ id: string; failed: boolean } | null>(null);

  useEffect(() => {
    let isUnmounted = false;
    const search = async () => {
      if (!companionOf(id)) await refreshCharacter(id);
      const failed = await inProfile(kez.charsOpenPrepare(id)).then(
        () => false,
        () => true,
      );
      if (isUnmounted) return;
      await refreshCharacter(id);
      setSearched({ id, failed });
    };
    void search();
    return () => {
      isUnmounted = true;
    };
  }, [id]);

  const ended = searched?.id === id;
  return { companion, searching: !ended, failed: ended && searched.failed };
}
