import { normalizeUiLanguage } from '#shared/i18n/languages';
import type { PageConfig } from '#shared/ipc/settings';
import { loadPreviews } from '../chat/chatStore';
import { useLangStore } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { loadCharacters, useDataStore } from '../stores/dataStore';
import { loadDrafts } from '../stores/drafts';
import { adoptLibrary } from '../stores/libraryStore';
import { adoptPreferences } from '../stores/preferences';

/** Loads the open profile into the stores. Returns `null` if its settings can't be read. */
export async function readProfile(): Promise<PageConfig | null> {
  void loadCharacters();
  void loadPreviews();
  const drafts = loadDrafts();
  const config = await inProfile(kez.getConfig()).catch(() => null);
  // Keep the current look if the settings can't be read.
  if (!config) return null;
  useDataStore.setState({
    scope: config.read_in,
    userName: config.preferred_name.trim(),
    userPicture: config.profile_picture,
    systemLanguage: config.system_language,
  });
  adoptLibrary(config);
  adoptPreferences(config);
  // If the language's texts can't be loaded, keep the current language.
  const lang = useLangStore.getState().setLang(normalizeUiLanguage(config.ui_language));
  await inProfile(lang).catch(() => {});
  // Wait for the drafts: typing before they are loaded would delete them.
  await drafts;
  return config;
}
