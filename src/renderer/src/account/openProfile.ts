import { canWatch, isAvailable } from '#shared/games/catalogue';
import type { UiLanguage } from '#shared/i18n/languages';
import type { ScopeChange } from '#shared/ipc/program';
import type { PageConfig } from '#shared/ipc/settings';
import { uiLanguage, useLangStore } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile, profileCheck } from '../link/profileStore';
import { changeConfig } from '../stores/changeConfig';
import { followFileTroubles } from '../stores/fileTroubles';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { resumeTutorial } from '../tour/tutorialStore';
import { offerLocalImport } from './localImport';
import { isProfileSetUp } from './profileSetUp';
import { readProfile } from './readProfile';

/** What the user still has to read of an account that ends. No dialog shows on the screen after it. */
let farewell: Promise<unknown> = Promise.resolve();

export const sayFarewell = (read: Promise<unknown>) => {
  farewell = read.catch(() => {});
};

/** Shows the profile that is open now, as its user likes it, on the screen that is next for them. */
export async function openProfile(change?: ScopeChange): Promise<void> {
  const isOpen = profileCheck();
  followFileTroubles();
  const before = useUiStore.getState().view;
  const view = await viewAfter(change);
  // Whoever has signed in or out since has a screen of their own.
  if (!view || !isOpen()) return;
  // Whoever asked for a screen meanwhile, as from the desktop, isn't led home from it.
  if (view.kind !== 'home' || useUiStore.getState().view === before) show(view);
}

/** Undefined where the screen that shows leads on by itself. */
async function viewAfter(change?: ScopeChange): Promise<View | undefined> {
  const spoken = uiLanguage();
  const config = await readProfile();
  if (change?.reason === 'sign-out') {
    await inProfile(farewell);
    return { kind: 'onboard', signin: true };
  }
  // Whoever signs in there is still asked for something.
  if (change && useUiStore.getState().view.kind === 'onboard') {
    // The language was chosen before there was an account to choose it for.
    if (config && !config.preferred_name.trim()) await speakOn(spoken);
    return undefined;
  }
  if (change?.reason === 'sign-in' && !change.restored) {
    // What they bring along may tell who they are.
    const isOffered = await offerLocalImport('sign_in', Boolean(config?.preferred_name.trim()));
    if (isOffered) return { kind: 'home' };
  }
  return nextView(config);
}

async function speakOn(language: UiLanguage): Promise<void> {
  if (language === uiLanguage()) return;
  await useLangStore.getState().setLang(language);
  await changeConfig({ ui_language: language }).catch(() => {});
}

const BEGINS_AT_HOME = new URLSearchParams(location.search).has('at-home');

/** Home, or the first run, or the sign-in for whoever has been here and has no account open. */
async function nextView(config: PageConfig | null): Promise<View> {
  // Settings that can't be read are no reason to ask for them anew.
  if (!config || BEGINS_AT_HOME) return { kind: 'home' };
  const isNew = (await isProfileSetUp(config)) === false;
  if (isNew) return { kind: 'onboard' };
  if (config.read_in === 'local') return { kind: 'onboard', signin: true };
  const resumed = await resumeAfterRestart();
  if (resumed) return resumed;
  if (isSkinSetupDue(config)) return { kind: 'skin-setup' };
  return (await resumeTutorial(config)) ?? { kind: 'home' };
}

/**
 * Takes up what the system wanted a new start for, before it let the user be heard or their screen be
 * seen. Null where there was nothing, or she is gone.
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

/** Minecraft is to be prepared for companions before the user comes home. */
export const isSkinSetupDue = ({ skin_setup_pending }: PageConfig): boolean =>
  skin_setup_pending && isAvailable('minecraft');

/** Leaves open what the user does in a dialog, such as signing in. */
export const show = (view: View) => useUiStore.setState({ view });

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
