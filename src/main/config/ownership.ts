import { type UserConfig, UserConfigSchema } from '#shared/config';
import { RENDERER_SETTABLE_KEYS } from '#shared/configOwners';
import { accountSwitchingError, isProfileOpen, isScopeSwitchPending } from '../profile/barrier';
import { updateConfig } from './store';

/**
 * Saves the settings that a page changed, as far as pages may change them. `readIn` is the profile
 * that the page read them from. If another one is open, the change is refused.
 */
export async function saveConfigFromRenderer(changed: object, readIn: string): Promise<void> {
  if (isScopeSwitchPending() || !isProfileOpen(readIn)) throw accountSwitchingError();
  const config = UserConfigSchema.parse(changed);
  // Take only keys that were sent: the schema adds defaults for all others.
  const sent = RENDERER_SETTABLE_KEYS.filter((key) => Object.hasOwn(changed, key));
  const changes: Partial<UserConfig> = Object.fromEntries(sent.map((key) => [key, config[key]]));
  await updateConfig(
    (stored) => ({
      ...stored,
      ...changes,
      ui_language_chosen:
        stored.ui_language_chosen ||
        (changes.ui_language && changes.ui_language !== stored.ui_language) ||
        undefined,
      avatar_prefs: keepMainAvatarPicks(stored.avatar_prefs, changes.avatar_prefs),
    }),
    { scope: readIn },
  );
}

type AvatarPrefs = UserConfig['avatar_prefs'];

/** Takes the page's display settings for each avatar, but keeps the stored choice of avatar. */
export function keepMainAvatarPicks(disk: AvatarPrefs, incoming: AvatarPrefs): AvatarPrefs {
  if (!incoming) return disk;
  const merged = [...new Set([...Object.keys(incoming), ...Object.keys(disk ?? {})])].map((id) => {
    const { avatar_id: _, ...shown } = incoming[id] ?? {};
    const avatar_id = disk?.[id]?.avatar_id;
    return [id, avatar_id === undefined ? shown : { ...shown, avatar_id }] as const;
  });
  return Object.fromEntries(merged.filter(([, prefs]) => Object.keys(prefs).length > 0));
}
