import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { useFollowed } from '../link/useFollowed';

type Take = (manifest: AvatarManifest | null) => void;

const subscribe = (characterId: string) => (take: Take) =>
  kez.onAvatarManifest((change) => {
    if (change.characterId === characterId) take(change.manifest);
  });
const ask = (characterId: string) => () => kez.avatarGet(characterId).catch(() => null);

export const followManifest = (characterId: string, take: Take) =>
  follow(subscribe(characterId), ask(characterId), take);

/** The model that a companion was given: undefined while it isn't known yet, and null for none. */
export const useManifest = (characterId: string): AvatarManifest | null | undefined =>
  useFollowed(characterId, subscribe(characterId), ask(characterId));
