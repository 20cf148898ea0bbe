import { useEffect, useEffectEvent } from 'react';
import { useManifest } from '../useManifest';
import { ModelView, type ModelViewProps } from './ModelView';

/** A companion's Live2D model or layered figure. */
export function AvatarView(view: ModelViewProps) {
  const { characterId, onStatus } = view;
  const manifest = useManifest(characterId);
  const reportStatus = useEffectEvent((status: 'loading' | 'error') => onStatus?.(status));
  useEffect(() => {
    if (manifest) return;
    reportStatus(manifest === undefined ? 'loading' : 'error');
  }, [manifest]);
  if (!manifest) return null;
  // The key restarts the view if the model was replaced.
  return <ModelView key={`${characterId} ${manifest.importedAt}`} {...view} manifest={manifest} />;
}
