import { useEffect, useState } from 'react';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { refreshCharacter, useDataStore } from '../stores/dataStore';

const find = (id: string) => useDataStore.getState().characters.find((c) => c.id === id);

/** A companion as she is now, fetched from the hosted library where she isn't here yet. */
export function useStoredCompanion(id: string) {
  const companion = useDataStore(({ characters }) => characters.find((c) => c.id === id));
  const [searched, setSearched] = useState<{ id: string; failed: boolean } | null>(null);

  useEffect(() => {
    let left = false;
    const search = async () => {
      if (!find(id)) await refreshCharacter(id);
      const failed = await inProfile(kez.charsOpenPrepare(id)).then(
        () => false,
        () => true,
      );
      if (left) return;
      await refreshCharacter(id);
      setSearched({ id, failed });
    };
    void search();
    return () => {
      left = true;
    };
  }, [id]);

  const ended = searched?.id === id;
  return { companion, searching: !ended, failed: ended && searched.failed };
}
