import { normalizeUiLanguage } from '#shared/i18n/languages';
import type { PageConfig } from '#shared/ipc/settings';
import { loadPreviews } from '../chat/chatStore';
import { loadDrafts } from '../chat/drafts';
import { useLangStore } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { loadCharacters, useDataStore } from '../stores/dataStore';
import { adoptLibrary } from '../stores/libraryStore';
import { adoptPreferences } from '../stores/preferences';

/** Fills the stores with what the open profile holds; null where its settings give no answer. */
export async function readProfile(): Promise<PageConfig | null> {
  void loadCharacters();
  void loadPreviews();
  const drafts = loadDrafts();
  const config = await inProfile(kez.getConfig()).catch(() => null);
  // Without an answer the window keeps the look that it has.
  if (!config) return null;
  useDataStore.setState({
    scope: config.read_in,
    userName: config.preferred_name.trim(),
    userPicture: config.profile_picture,
  });
  adoptLibrary(config);
  adoptPreferences(config);
  // Without its texts the window stays in the language that it has.
  const lang = useLangStore.getState().setLang(normalizeUiLanguage(config.ui_language));
  await inProfile(lang).catch(() => {});
  // Nobody writes before: what they had begun would be taken for deleted.
  await drafts;
  return config;
}
