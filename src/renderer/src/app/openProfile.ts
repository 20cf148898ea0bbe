import type { UserConfig } from '#shared/config';
import { normalizeUiLanguage } from '#shared/i18n/languages';
import type { ScopeChange } from '#shared/ipc/program';
import { offerLocalImport } from '../account/localImport';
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

/** Shows the profile that is open now, as its user likes it, on the screen that is next for them. */
export async function openProfile(change?: ScopeChange): Promise<void> {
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
  goOn(change, config);
}

function goOn(change: ScopeChange | undefined, config: UserConfig | null): void {
  const { view } = useUiStore.getState();
  if (change?.reason === 'sign-out') {
    show({ kind: 'onboard' });
  } else if (!change || view.kind !== 'onboard') {
    // Whoever signs in there is still asked for something, and led on by that screen.
    show({ kind: 'home' });
    if (change?.reason === 'sign-in' && !change.restored) {
      void offerLocalImport('sign_in', Boolean(config?.preferred_name.trim()));
    }
  }
}

/** Leaves open what the user does in a dialog, such as signing in. */
const show = (view: ReturnType<typeof useUiStore.getState>['view']) =>
  useUiStore.setState({ view });

/** Follows the user from one account to another, as long as the page lives. */
export function followProfile(): void {
  // What shows a companion of the old account goes before the new one is known.
  kez.onScopeEnding(() => {
    const { view, modal, closeModal } = useUiStore.getState();
    if ('characterId' in view) show({ kind: 'home' });
    if (modal && 'characterId' in modal) closeModal();
  });
  // The stores heard of it before, and are empty.
  kez.onScopeChanged(openProfile);
}
