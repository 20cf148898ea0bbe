import type { ScopeChange } from '#shared/ipc/program';
import { offerLocalImport } from '../account/localImport';
import { kez } from '../link/kez';
import { changeConfig } from '../stores/changeConfig';
import { followFileTroubles } from '../stores/fileTroubles';
import { useUiStore } from '../stores/uiStore';
import { readProfile } from './readProfile';
import type { View } from './screens';

/** Shows the profile that is open now, as its user likes it, on the screen that is next for them. */
export async function openProfile(change?: ScopeChange): Promise<void> {
  followFileTroubles();
  const config = await readProfile();
  if (config && !config.has_been_welcomed) {
    changeConfig(() => ({ has_been_welcomed: true })).catch(() => {});
  }
  if (change?.reason === 'sign-out') return show({ kind: 'onboard' });
  // Whoever signs in there is still asked for something, and led on by that screen.
  if (change && useUiStore.getState().view.kind === 'onboard') return;
  show({ kind: 'home' });
  if (change?.reason === 'sign-in' && !change.restored) {
    void offerLocalImport('sign_in', Boolean(config?.preferred_name.trim()));
  }
}

/** Leaves open what the user does in a dialog, such as signing in. */
const show = (view: View) => useUiStore.setState({ view });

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
