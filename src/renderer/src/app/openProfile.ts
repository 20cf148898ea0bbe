import { normalizeUiLanguage } from '#shared/i18n/languages';
import { useChatStore } from '../chat/chatStore';
import { useLangStore } from '../i18n/lang';
import { kez } from '../link/kez';
import { changeConfig } from '../stores/changeConfig';
import { useDataStore } from '../stores/dataStore';
import { useLibraryStateStore } from '../stores/libraryStore';
import { adoptPreferences } from '../stores/preferences';
import { useUiStore } from '../stores/uiStore';

let openings = 0;

/** Shows the home screen of the profile that is open now, as its user likes it. */
export async function openProfile(): Promise<void> {
  const opening = ++openings;
  void useDataStore.getState().loadCharacters();
  void useChatStore.getState().loadPreviews();
  const [config] = await Promise.all([
    // Without an answer the window keeps the look that it has.
    kez.getConfig().catch(() => null),
    useLibraryStateStore.getState().refresh(),
  ]);
  // Without its texts the window stays in the language that it has.
  const lang = normalizeUiLanguage(config?.ui_language);
  if (config)
    await useLangStore
      .getState()
      .setLang(lang)
      .catch(() => {});
  // Another profile opened meanwhile.
  if (opening !== openings) return;
  if (config) {
    useDataStore.setState({ scope: config.read_in, userName: config.preferred_name.trim() });
    adoptPreferences(config);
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
  kez.onScopeChanged(() => {
    useChatStore.getState().resetForScope();
    useDataStore.getState().reset();
    void openProfile();
  });
}
