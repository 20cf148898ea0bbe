import { create } from 'zustand';
import type { AuthState } from '#shared/account';
import { FAILURE_TEXTS } from '#shared/failureTexts';
import { userFacingError } from '../errors/userFacingError';
import { t } from '../i18n/lang';
import { withLabel } from '../i18n/sentences';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { refreshCharacter, useDataStore } from './dataStore';
import { showLateError } from './useReport';

const SHARE_INTENT_TTL_MS = 5 * 60_000;

/** A companion to make public once the user has an account and has accepted the terms. */
interface ShareIntent {
  characterId: string;
  createdAt: number;
}

/** What belongs to one account. It is reset when that account is no longer signed in. */
const EMPTY_ACCOUNT = {
  /** Whether the user has accepted the current terms; `null` if that couldn't be checked. */
  tosAccepted: null as boolean | null,
  tosCheckFailed: false,
  pendingShareIntent: null as ShareIntent | null,
};

/** The signed-in account, and what it still needs from the user. */
export const useAuthStore = create(() => ({
  ...EMPTY_ACCOUNT,
  state: { kind: 'local' } as AuthState,
  /** The user signed in by a mailed code or link, in order to set a new password. */
  passwordRecovery: false,
}));
const { getState: get, setState: set } = useAuthStore;

const userIdOf = (state: AuthState) => (state.kind === 'signed_in' ? state.user.id : null);

/** Returns the signed-in account; `null` without one. */
export const useUser = () =>
  useAuthStore(({ state }) => (state.kind === 'signed_in' ? state.user : null));

/** Returns the account whose sign-in has expired, while nobody else is signed in. */
export const useLapsedUser = () =>
  useAuthStore(({ state }) => (state.kind === 'local' ? state.lapsed : undefined));

function adopt(state: AuthState): void {
  const previousId = userIdOf(get().state);
  const userId = userIdOf(state);
  set({ state });
  if (userId === previousId) return;
  // Signing in from no account keeps `pendingShareIntent`.
  if (previousId) set(EMPTY_ACCOUNT);
  if (userId) void refreshTosStatus();
  else set({ passwordRecovery: false });
}

/** Counts the checks of the terms, so that only the newest answer is used. */
let termsChecks = 0;

export async function refreshTosStatus(): Promise<void> {
  const userId = userIdOf(get().state);
  const check = ++termsChecks;
  const { accepted } = await kez.tosStatus().catch(() => ({ accepted: null }));
  if (userIdOf(get().state) !== userId || check !== termsChecks) return;
  set({ tosAccepted: accepted, tosCheckFailed: accepted === null });
  if (accepted) await consumeShareIntent();
}

export const setPasswordRecovery = (passwordRecovery: boolean) => set({ passwordRecovery });

export const setPendingShareIntent = (pendingShareIntent: ShareIntent | null) =>
  set({ pendingShareIntent });

/** Makes the companion of `pendingShareIntent` public, once the account's profile is open. */
export async function consumeShareIntent(): Promise<void> {
  const { state, tosAccepted, pendingShareIntent: intent } = get();
  if (!intent || state.kind !== 'signed_in' || !tosAccepted) return;
  if (useDataStore.getState().scope !== state.user.id.toLowerCase()) return;
  set({ pendingShareIntent: null });
  if (Date.now() - intent.createdAt > SHARE_INTENT_TTL_MS) {
    return notePrivate(t('That took too long. Please try again.'));
  }
  await kez.charsSetShared({ id: intent.characterId, shared: true }).catch((error: Error) => {
    console.warn('[useAuthStore] pending share intent failed:', error.message);
    // Another account has never asked for it.
    if (userIdOf(get().state) !== state.user.id) return;
    // She may still be imported into the account, so keep the intent.
    if (error.message.includes(FAILURE_TEXTS.noCharacter)) {
      return set({ pendingShareIntent: intent });
    }
    notePrivate(userFacingError(error));
  });
  await refreshCharacter(intent.characterId);
}

/** Says why a companion is still private. The sign-in has left her page, which would show it. */
const notePrivate = (why: string) => showLateError(withLabel(t("Couldn't publish"), why));

useDataStore.subscribe(({ scope }, before) => {
  if (scope !== before.scope) void consumeShareIntent();
});

follow(kez.onAuthState, async () => (await kez.authSnapshot()).state, adopt);
