import { useEffect, useEffectEvent, useState } from 'react';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { kez } from '../../link/kez';
import { ModelView, type ModelViewProps } from './ModelView';

/** The Live2D model or the layered figure that a companion was given. */
export function AvatarView(view: ModelViewProps) {
  const { characterId, onStatus } = view;
  const manifest = useManifest(characterId);
  const tell = useEffectEvent((status: 'loading' | 'error') => onStatus?.(status));
  useEffect(() => {
    if (manifest) return;
    tell(manifest === undefined ? 'loading' : 'error');
  }, [manifest]);
  if (!manifest) return null;
  // Another model in place of this one is drawn anew.
  return <ModelView key={`${characterId} ${manifest.importedAt}`} {...view} manifest={manifest} />;
}

/** Undefined while it isn't known yet, and null for who has no avatar. */
function useManifest(characterId: string): AvatarManifest | null | undefined {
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
