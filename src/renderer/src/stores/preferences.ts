import { useCallback } from 'react';
import { create } from 'zustand';
import type { UserConfig } from '#shared/config';
import type { RendererSettableKey } from '#shared/configOwners';
import { errorMessageOf } from '#shared/ipc/rejection';
import { DEFAULT_SPEND_ALERT_USD } from '#shared/usage/spendAlert';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { changeConfig } from './changeConfig';

/**
 * The values of settings that were never changed, and of all settings until the profile is read.
 */
const DEFAULTS = {
  theme_mode: 'system',
  background_image: null,
  background_opacity: 0.5,
  background_brightness: 1,
  /** Companions' replies appear with a typist's pauses. */
  realistic_typing: true,
  chat_panel_hidden: false,
  dev_console_visible: false,
  /** Installs new versions before their release. */
  advanced_updates: false,
  analytics_opt_out: false,
  ui_language: 'en',
  /** Companions in Minecraft look at the game only when they need to. */
  vision_mode: 'on-demand',
  /** The user doesn't want the Minecraft setup. */
  mc_setup_dismissed: false,
  hide_vanilla_host_warning: false,
  hide_modded_host_warning: false,
  web_search_provider: 'auto',
  web_search_api_key: '',
  /** The user has seen the warning that this system stores secrets unencrypted. */
  linuxBasicTextWarnDismissed: false,
  call_captions: false,
  call_convo_starters: true,
  /** Companions without an entry have a backdrop if there is a scene for it. */
  call_backdrop: {},
  avatar_mode: 'off',
  avatar_prefs: {},
  avatar_in_captures: false,
  /** Only used without the hosted service, which has `cloud_tts_provider`. */
  tts_engine: 'elevenlabs',
  local_tts_model: 'fast',
  stt_engine: 'scribe',
  cloud_tts_provider: 'kez',
  ai_backend_kind: 'local',
  provider: 'anthropic',
  provider_config: {},
  spend_alert_enabled: false,
  spend_alert_usd: DEFAULT_SPEND_ALERT_USD,
} satisfies Partial<UserConfig>;

type Key = keyof typeof DEFAULTS;
type Preferences = { [K in Key]: Exclude<UserConfig[K], undefined> };
type Settable = Pick<Preferences, Key & RendererSettableKey>;

/** The settings of the open profile, by their names in the configuration. */
export const usePreferences = create<Preferences>()(() => DEFAULTS);

/** Why the last change couldn't be saved; `null` if it was. */
export const useSaveFailure = profileStore<string | null>(null);

kez.onAiBackendKindChanged(({ kind }) => usePreferences.setState({ ai_backend_kind: kind }));

/** The last saved settings, restored if a change fails. */
let saved: Preferences = DEFAULTS;

/** Shows the settings of a profile's configuration. */
export function adoptPreferences(config: UserConfig): void {
  const chosen = (Object.keys(DEFAULTS) as Key[]).filter((key) => config[key] !== undefined);
  saved = {
    ...DEFAULTS,
    // Older configurations only have the switch `call_overlay_enabled`.
    avatar_mode: config.call_overlay_enabled ? 'activity' : 'off',
    ...Object.fromEntries(chosen.map((key) => [key, config[key]])),
  };
  usePreferences.setState(saved);
}

/**
 * Shows changed settings at once, and restores the old ones if saving fails. Returns whether the
 * changes were saved.
 */
export async function savePreferences(changes: Partial<Settable>): Promise<boolean> {
  usePreferences.setState(changes);
  try {
    await inProfile(changeConfig(changes));
    saved = { ...saved, ...changes };
    useSaveFailure.setState(null);
    return true;
  } catch (error) {
    const shown = usePreferences.getState();
    const keys = (Object.keys(changes) as (keyof Settable)[]).filter(
      (key) => shown[key] === changes[key],
    );
    usePreferences.setState(Object.fromEntries(keys.map((key) => [key, saved[key]])));
    useSaveFailure.setState(errorMessageOf(error));
    return false;
  }
}

/** Returns a setting and a function that changes it. */
export function usePreference<K extends keyof Settable>(key: K) {
  const value = usePreferences((preferences) => preferences[key]);
  const change = useCallback(
    (next: Settable[K]) => savePreferences({ [key]: next } as Partial<Settable>),
    [key],
  );
  return [value, change] as const;
}
