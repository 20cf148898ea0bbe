import { useCallback } from 'react';
import { create } from 'zustand';
import type { UserConfig } from '#shared/config';
import type { RendererSettableKey } from '#shared/configOwners';
import { errorMessageOf } from '#shared/ipc/rejection';
import { DEFAULT_SPEND_ALERT_USD } from '#shared/usage/spendAlert';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { changeConfig } from './changeConfig';

/** What holds while a setting was never chosen, and until the profile's have been read. */
const USUAL = {
  theme_mode: 'system',
  background_image: null,
  background_opacity: 0.5,
  background_brightness: 1,
  /** Companions' replies appear with the pauses of somebody typing. */
  realistic_typing: true,
  chat_panel_hidden: false,
  dev_console_visible: false,
  /** New versions come before they are released. */
  advanced_updates: false,
  analytics_opt_out: false,
  ui_language: 'en',
  /** Companions in Minecraft have a look when they need one. */
  vision_mode: 'on-demand',
  /** The user plays without a Minecraft of Kez's making. */
  mc_setup_dismissed: false,
  hide_vanilla_host_warning: false,
  hide_modded_host_warning: false,
  web_search_provider: 'auto',
  web_search_api_key: '',
  /** The user knows that their system keeps no secrets. */
  linuxBasicTextWarnDismissed: false,
  call_captions: false,
  call_convo_starters: true,
  /** A companion without an entry gets a backdrop when it has a scene. */
  call_backdrop: {},
  avatar_mode: 'off',
  avatar_prefs: {},
  avatar_in_captures: false,
  /** Whoever uses the hosted service has a provider too, for the day that they leave it. */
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

type Key = keyof typeof USUAL;
type Preferences = { [K in Key]: Exclude<UserConfig[K], undefined> };
type Settable = Pick<Preferences, Key & RendererSettableKey>;

/** How the user likes it: the open profile's settings, under their names in the configuration. */
export const usePreferences = create<Preferences>()(() => USUAL);

/** Why the last change could not be saved; null if it was. */
export const useSaveFailure = profileStore<string | null>(null);

kez.onAiBackendKindChanged(({ kind }) => usePreferences.setState({ ai_backend_kind: kind }));

/** What a failed change falls back to. */
let saved: Preferences = USUAL;

/** Shows what a profile's configuration says. */
export function adoptPreferences(config: UserConfig): void {
  const chosen = (Object.keys(USUAL) as Key[]).filter((key) => config[key] !== undefined);
  saved = {
    ...USUAL,
    // An older switch decides while the mode was never chosen.
    avatar_mode: config.call_overlay_enabled ? 'activity' : 'off',
    ...Object.fromEntries(chosen.map((key) => [key, config[key]])),
  };
  usePreferences.setState(saved);
}

/**
 * Changes settings: they show at once, and go back when they can't be saved. Answers whether they
 * were.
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

/** A setting, and what changes it. */
export function usePreference<K extends keyof Settable>(key: K) {
  const value = usePreferences((preferences) => preferences[key]);
  const change = useCallback(
    (next: Settable[K]) => savePreferences({ [key]: next } as Partial<Settable>),
    [key],
  );
  return [value, change] as const;
}
