import type { UserConfig } from '#shared/config';
import { accountSwitchingError, isScopeSwitchPending } from '../profile/barrier';
import { getActiveScope } from '../profile/scope';
import { updateConfig } from './store';

/** What a page may change. A new key of the configuration belongs in this list or in the next. */
export const RENDERER_SETTABLE_KEYS = [
  'mc_username',
  'preferred_name',
  'provider',
  'provider_config',
  'theme_mode',
  'background_opacity',
  'background_brightness',
  'linuxBasicTextWarnDismissed',
  'hide_vanilla_host_warning',
  'hide_modded_host_warning',
  'dev_console_visible',
  'advanced_updates',
  'realistic_typing',
  'call_captions',
  'call_overlay_enabled',
  'avatar_mode',
  'avatar_prefs',
  'avatar_in_captures',
  'call_convo_starters',
  'call_backdrop',
  'chat_panel_hidden',
  'skin_setup_pending',
  'tutorial_state',
  'has_been_welcomed',
  'vision_mode',
  'stt_engine',
  'stt_local_fallback',
  'tts_engine',
  'local_tts_model',
  'cloud_tts_provider',
  'ui_language',
  'web_search_provider',
  'web_search_api_key',
  'mc_setup_dismissed',
  'spend_alert_enabled',
  'spend_alert_usd',
] as const satisfies (keyof UserConfig)[];

type MainOwnedKey = Exclude<keyof UserConfig, (typeof RENDERER_SETTABLE_KEYS)[number]>;

/** What only the main process changes, each through `updateConfig`. */
export const MAIN_OWNED_KEYS = [
  'ai_backend_kind',
  'ai_backend_kind_source',
  'chat_language',
  'profile_picture',
  'background_image',
  'creation_times',
  'added_default_ids',
  'added_world_ids',
  'removed_default_ids',
  'user_profile',
  'dynamics_granted',
  'analytics_opt_out',
  'analytics_install_id',
  'total_playtime_ms',
  'total_playtime_backfilled',
  'added_defaults_backfilled',
  'defaults_to_world_migrated',
  'avatar_overlay',
  'avatar_captions',
  'stardew_appearance',
  'dst_survivor',
  'dst_port',
  'chess_elo_offsets',
  'draw_intro_done',
  'fish_voice_overrides',
  'kezlink_moved_in',
  'kezlink_deafened',
  'spend_alert_fired_month',
  'spend_alert_fired_usd',
  'schema_version',
] as const satisfies MainOwnedKey[];

/**
 * Saves what a page may change of a record that it read in the profile `readIn`. Refused when that
 * isn't the active profile any more: one account's settings must not land in another's.
 */
export async function saveConfigFromRenderer(config: UserConfig, readIn: string): Promise<void> {
  if (isScopeSwitchPending() || readIn !== getActiveScope()) throw accountSwitchingError();
  const sent = RENDERER_SETTABLE_KEYS.filter((key) => Object.hasOwn(config, key));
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
