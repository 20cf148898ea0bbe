import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { useFollowed } from '../link/useFollowed';

type OnManifest = (manifest: AvatarManifest | null) => void;

const subscribe = (characterId: string) => (onManifest: OnManifest) =>
  kez.onAvatarManifest((change) => {
    if (change.characterId === characterId) onManifest(change.manifest);
  });
const getManifest = (characterId: string) => () => kez.avatarGet(characterId).catch(() => null);

export const followManifest = (characterId: string, onManifest: OnManifest) =>
  follow(subscribe(characterId), getManifest(characterId), onManifest);

/** Returns a companion's imported model: `undefined` while it loads, `null` if there is none. */
export const useManifest = (characterId: string): AvatarManifest | null | undefined =>
  useFollowed(characterId, subscribe(characterId), getManifest(characterId));
