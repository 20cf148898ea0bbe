import type { UserConfig } from '#shared/config';
import { usePreference } from '../../stores/preferences';

type Look = NonNullable<UserConfig['avatar_prefs']>[string];

/** Returns the settings of a companion's floating avatar, and functions that change them. */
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
