import { FIRST_RUN_DRAFT } from '#shared/drafts';
import { canWatch, isAvailable } from '#shared/games/catalogue';
import type { ScopeChange } from '#shared/ipc/program';
import type { PageConfig } from '#shared/ipc/settings';
import { kez } from '../link/kez';
import { inProfile, profileCheck } from '../link/profileStore';
import { draftOf } from '../stores/drafts';
import { followFileTroubles } from '../stores/fileTroubles';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { resumeTutorial } from '../tour/tutorialStore';
import { offerLocalImport } from './localImport';
import { isProfileSetUp, nameFromAccount } from './profileSetUp';
import { readProfile } from './readProfile';

/**
 * Settles when the user has read the last message about a deleted account. The sign-in screen waits
 * for it, because no dialog shows there.
 */
let farewell: Promise<unknown> = Promise.resolve();

export const sayFarewell = (read: Promise<unknown>) => {
  farewell = read.catch(() => {});
};

/** Loads the open profile, and shows the screen that comes next. */
export async function openProfile(change?: ScopeChange): Promise<void> {
  const isOpen = profileCheck();
  followFileTroubles();
  const before = useUiStore.getState().view;
  const view = await viewAfter(change);
  // Another profile has opened since, and shows its own screen.
  if (!view || !isOpen()) return;
  // Don't navigate home if another screen was opened in the meantime, for example from the desktop.
  if (view.kind !== 'home' || useUiStore.getState().view === before) show(view);
}

/** Returns the next screen; `undefined` if the current one continues by itself. */
async function viewAfter(change?: ScopeChange): Promise<View | undefined> {
  const config = await readProfile();
  if (change?.reason === 'sign-out') {
    await inProfile(farewell);
    return { kind: 'onboard', signin: true };
  }
  // The first run still has questions after signing in.
  if (change && useUiStore.getState().view.kind === 'onboard') return undefined;
  if (change?.reason === 'sign-in' && !change.restored) {
    // Offer the import first, because it may include the user's name.
    const isOffered = await offerLocalImport('sign_in', Boolean(config?.preferred_name.trim()));
    if (isOffered) return { kind: 'home' };
  }
  return nextView(config);
}

const BEGINS_AT_HOME = new URLSearchParams(location.search).has('at-home');

/** Returns the home screen, the first run, or the sign-in for a returning user. */
async function nextView(config: PageConfig | null): Promise<View> {
  // If the settings can't be read, don't run the first run again: it would replace them.
  if (!config || BEGINS_AT_HOME) return { kind: 'home' };
  const isNew = (await isProfileSetUp(config)) === false;
  // A user who has signed out knows the introduction already.
  const isIntroduced = !isNew || ((await nameFromAccount()) !== '' && !draftOf(FIRST_RUN_DRAFT));
  if (!isIntroduced) return { kind: 'onboard' };
  if (config.read_in === 'local') return { kind: 'onboard', signin: true };
  const resumed = await resumeAfterRestart();
  if (resumed) return resumed;
  if (isSkinSetupDue(config)) return { kind: 'skin-setup' };
  return (await resumeTutorial(config)) ?? { kind: 'home' };
}

/**
 * Continues a call or a shared screen after a restart that the system required for a permission.
 * Returns `null` if there is nothing to continue or the companion is gone.
 */
export async function resumeAfterRestart(): Promise<View | null> {
  const resume = await kez.permissionsTakeResume().catch(() => null);
  if (!resume) return null;
  const { kind, characterId } = resume;
  if (!(await inProfile(kez.getCharacter(characterId)).catch(() => null))) return null;
  if (kind === 'call') return { kind: 'voice-call', characterId };
  if (!canWatch()) return null;
  useUiStore.getState().openModal(resume);
  return { kind: 'chat', characterId };
}

/** Tells whether to offer the Minecraft setup before the home screen. */
export const isSkinSetupDue = ({ skin_setup_pending }: PageConfig): boolean =>
  skin_setup_pending && isAvailable('minecraft');

/** Shows a screen without closing an open dialog, such as a sign-in. */
export const show = (view: View) => useUiStore.setState({ view });

/** Follows changes of the account while the page is open. */
export function followProfile(): void {
  // Leave screens about the old account's companions before the new profile opens.
  kez.onScopeEnding(() => {
    const { view, modal, closeModal } = useUiStore.getState();
    if ('characterId' in view) show({ kind: 'home' });
    if (modal && 'characterId' in modal) closeModal();
  });
  // The stores are already empty: their listeners are called first.
  kez.onScopeChanged(openProfile);
}
