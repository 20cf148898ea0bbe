import type { UserConfig } from '#shared/config';
import { usePreference } from '../../stores/preferences';

type Look = NonNullable<UserConfig['avatar_prefs']>[string];

/** How a companion floats above other programs, and what changes it. */
export function useFloatingLook(characterId: string) {
  const [looks = {}, setLooks] = usePreference('avatar_prefs');
  const look = looks[characterId];
  return {
    tab: look?.tab ?? 'static',
    frame: look?.frame ?? 'circle',
    alwaysBright: look?.always_bright === true,
    change: (part: Partial<Look>) => setLooks({ ...looks, [characterId]: { ...look, ...part } }),
  };
}
