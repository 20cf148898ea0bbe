import { useEffect, useState } from 'react';
import { followManifest } from '../../avatar/useManifest';

/** Returns which of these companions have a model. */
export function useModelOwners(ids: readonly string[]): ReadonlySet<string> {
  const [owners, setOwners] = useState<ReadonlySet<string>>(new Set());
  const idList = ids.join(' ');
  useEffect(() => {
    const update = (id: string, hasModel: boolean) =>
      setOwners((known) => {
        const others = [...known].filter((other) => other !== id);
        return new Set(hasModel ? [...others, id] : others);
      });
    const followed = idList.split(' ').filter(Boolean);
    const unsubscribers = followed.map((id) =>
      followManifest(id, (manifest) => update(id, manifest !== null)),
    );
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe();
    };
  }, [idList]);
  return owners;
}
