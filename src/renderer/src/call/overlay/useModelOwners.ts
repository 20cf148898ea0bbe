import { useEffect, useState } from 'react';
import { followManifest } from '../../avatar/useManifest';

/** Which of these companions were given a model for a body. */
export function useModelOwners(ids: readonly string[]): ReadonlySet<string> {
  const [owners, setOwners] = useState<ReadonlySet<string>>(new Set());
  const asked = ids.join(' ');
  useEffect(() => {
    const note = (id: string, hasModel: boolean) =>
      setOwners((known) => {
        const others = [...known].filter((other) => other !== id);
        return new Set(hasModel ? [...others, id] : others);
      });
    const followed = asked.split(' ').filter(Boolean);
    const ends = followed.map((id) =>
      followManifest(id, (manifest) => note(id, manifest !== null)),
    );
    return () => {
      for (const end of ends) end();
    };
  }, [asked]);
  return owners;
}
