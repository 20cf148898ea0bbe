import { useEffect, useState } from 'react';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { kez } from '../link/kez';

/** The model that a companion was given: undefined while it isn't known yet, and null for none. */
export function useManifest(characterId: string): AvatarManifest | null | undefined {
  const [found, setFound] = useState<{ of: string; manifest: AvatarManifest | null }>();
  useEffect(() => {
    let isOver = false;
    const take = (manifest: AvatarManifest | null) => {
      if (!isOver) setFound({ of: characterId, manifest });
    };
    let isPushed = false;
    const end = kez.onAvatarManifest((change) => {
      if (change.characterId !== characterId) return;
      isPushed = true;
      take(change.manifest);
    });
    kez.avatarGet(characterId).then(
      (manifest) => isPushed || take(manifest),
      () => isPushed || take(null),
    );
    return () => {
      isOver = true;
      end();
    };
  }, [characterId]);
  return found?.of === characterId ? found.manifest : undefined;
}
