import { useEffect, useEffectEvent } from 'react';
import { useManifest } from '../useManifest';
import { ModelView, type ModelViewProps } from './ModelView';

/** The Live2D model or the layered figure that a companion was given. */
export function AvatarView(view: ModelViewProps) {
  const { characterId, onStatus } = view;
  const manifest = useManifest(characterId);
  const reportStatus = useEffectEvent((status: 'loading' | 'error') => onStatus?.(status));
  useEffect(() => {
    if (manifest) return;
    reportStatus(manifest === undefined ? 'loading' : 'error');
  }, [manifest]);
  if (!manifest) return null;
  // Another model in place of this one is drawn anew.
  return <ModelView key={`${characterId} ${manifest.importedAt}`} {...view} manifest={manifest} />;
}
