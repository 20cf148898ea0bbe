import { type UserConfig, UserConfigSchema } from '#shared/config';
import { RENDERER_SETTABLE_KEYS } from '#shared/configOwners';
import { accountSwitchingError, isProfileOpen, isScopeSwitchPending } from '../profile/barrier';
import { updateConfig } from './store';

/**
 * Saves what a page has changed, and may change, of the settings that it read in the profile `readIn`.
 * Refused when that isn't the active profile any more: one account's settings must not land in
 * another's.
 */
export async function saveConfigFromRenderer(changed: object, readIn: string): Promise<void> {
  if (isScopeSwitchPending() || !isProfileOpen(readIn)) throw accountSwitchingError();
  const config = UserConfigSchema.parse(changed);
  // The schema adds what isn't there.
  const sent = RENDERER_SETTABLE_KEYS.filter((key) => Object.hasOwn(changed, key));
  const changes: Partial<UserConfig> = Object.fromEntries(sent.map((key) => [key, config[key]]));
  await updateConfig(
    (stored) => ({
      ...stored,
      ...changes,
      avatar_prefs: keepMainAvatarPicks(stored.avatar_prefs, changes.avatar_prefs),
    }),
    { scope: readIn },
  );
}

type AvatarPrefs = UserConfig['avatar_prefs'];

/** How an avatar is shown is the page's to say; which one it is stays as on disk. */
export function keepMainAvatarPicks(disk: AvatarPrefs, incoming: AvatarPrefs): AvatarPrefs {
  if (!incoming) return disk;
  const merged = [...new Set([...Object.keys(incoming), ...Object.keys(disk ?? {})])].map((id) => {
    const { avatar_id: _, ...shown } = incoming[id] ?? {};
    const avatar_id = disk?.[id]?.avatar_id;
    return [id, avatar_id === undefined ? shown : { ...shown, avatar_id }] as const;
  });
  return Object.fromEntries(merged.filter(([, prefs]) => Object.keys(prefs).length > 0));
}
