import { normalizeUiLanguage } from '#shared/i18n/languages';
import { loadPreviews } from '../chat/chatStore';
import { loadDrafts } from '../chat/drafts';
import { useLangStore } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { changeConfig } from '../stores/changeConfig';
import { loadCharacters, useDataStore } from '../stores/dataStore';
import { followFileTroubles } from '../stores/fileTroubles';
import { adoptLibrary } from '../stores/libraryStore';
import { adoptPreferences } from '../stores/preferences';
import { useUiStore } from '../stores/uiStore';

/** Shows the home screen of the profile that is open now, as its user likes it. */
export async function openProfile(): Promise<void> {
  followFileTroubles();
  void loadCharacters();
  void loadPreviews();
  // Without an answer the window keeps the look that it has.
  const config = await inProfile(kez.getConfig()).catch(() => null);
  if (config) {
    useDataStore.setState({ scope: config.read_in, userName: config.preferred_name.trim() });
    loadDrafts();
    adoptLibrary(config);
    adoptPreferences(config);
    // Without its texts the window stays in the language that it has.
    const lang = useLangStore.getState().setLang(normalizeUiLanguage(config.ui_language));
    await inProfile(lang).catch(() => {});
    if (!config.has_been_welcomed) {
      changeConfig(() => ({ has_been_welcomed: true })).catch(() => {});
    }
  }
  useUiStore.getState().navigate({ kind: 'home' });
}

/** Follows the user from one account to another, as long as the page lives. */
export function followProfile(): void {
  // The old account's screens go before the new one is known.
  kez.onScopeEnding(() => useUiStore.getState().navigate({ kind: 'home' }));
  // The stores heard of it before, and are empty.
  kez.onScopeChanged(() => void openProfile());
}
