import { useEffect, useState } from 'react';
import { kez } from '../../link/kez';

/** Which of these companions were given a model for a body. */
export function useModelOwners(ids: readonly string[]): ReadonlySet<string> {
  const [owners, setOwners] = useState<ReadonlySet<string>>(new Set());
  const asked = ids.join(' ');
  useEffect(() => {
    let isOver = false;
    const note = (id: string, hasModel: boolean) => {
      if (isOver) return;
      setOwners((known) => {
        const others = [...known].filter((other) => other !== id);
        return new Set(hasModel ? [...others, id] : others);
      });
    };
    for (const id of asked.split(' ').filter(Boolean)) {
      kez.avatarGet(id).then(
        (manifest) => note(id, manifest !== null),
        () => {},
      );
    }
    const end = kez.onAvatarManifest(({ characterId, manifest }) =>
      note(characterId, manifest !== null),
    );
    return () => {
      isOver = true;
      end();
    };
  }, [asked]);
  return owners;
}
