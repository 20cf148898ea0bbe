import { create } from 'zustand';
import type { AuthState } from '#shared/account';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { refreshCharacter, useDataStore } from './dataStore';

const SHARE_INTENT_TTL_MS = 5 * 60_000;

/** A companion that is to become public once its user has an account and has accepted the terms. */
interface ShareIntent {
  characterId: string;
  createdAt: number;
}

/** What belongs to one account. */
const UNKNOWN = {
  /** Whether the user has accepted the terms of now; null while nobody could tell. */
  tosAccepted: null as boolean | null,
  tosCheckFailed: false,
  pendingShareIntent: null as ShareIntent | null,
};

/** Who is signed in, and what the account still asks of them. */
export const useAuthStore = create(() => ({
  ...UNKNOWN,
  state: { kind: 'local' } as AuthState,
  /** A mailed code or link was to replace a forgotten password. */
  passwordRecovery: false,
}));
const { getState: get, setState: set } = useAuthStore;

const userIdOf = (state: AuthState) => (state.kind === 'signed_in' ? state.user.id : null);

/** The signed-in user's account; null for nobody. */
export const useUser = () =>
  useAuthStore(({ state }) => (state.kind === 'signed_in' ? state.user : null));

/** Whose sign-in has ended by itself, so that nobody is signed in now. */
export const useLapsedUser = () =>
  useAuthStore(({ state }) => (state.kind === 'local' ? state.lapsed : undefined));

function adopt(state: AuthState): void {
  const before = userIdOf(get().state);
  const now = userIdOf(state);
  set({ state });
  if (now === before) return;
  // Whoever had no account wanted this one for what they were about to share.
  if (before) set(UNKNOWN);
  if (now) void refreshTosStatus();
  else set({ passwordRecovery: false });
}

export async function refreshTosStatus(): Promise<void> {
  const asked = userIdOf(get().state);
  const { accepted } = await kez.tosStatus().catch(() => ({ accepted: null }));
  if (userIdOf(get().state) !== asked) return;
  set({ tosAccepted: accepted, tosCheckFailed: accepted === null });
  if (accepted) await consumeShareIntent();
}

export const setPasswordRecovery = (passwordRecovery: boolean) => set({ passwordRecovery });

export const setPendingShareIntent = (pendingShareIntent: ShareIntent | null) =>
  set({ pendingShareIntent });

/** Makes public whom the user wanted to share before there was an account for that, and a profile open. */
export async function consumeShareIntent(): Promise<void> {
  const { state, tosAccepted, pendingShareIntent: intent } = get();
  if (!intent || state.kind !== 'signed_in' || !tosAccepted) return;
  if (useDataStore.getState().scope !== state.user.id.toLowerCase()) return;
  set({ pendingShareIntent: null });
  if (Date.now() - intent.createdAt > SHARE_INTENT_TTL_MS) return;
  await kez.charsSetShared({ id: intent.characterId, shared: true }).catch((error: Error) => {
    // She may come to the account later, with the others who were made without it.
    if (error.message.includes('Character not found.') && userIdOf(get().state) === state.user.id) {
      return set({ pendingShareIntent: intent });
    }
    console.warn('[useAuthStore] pending share intent failed:', error.message);
  });
  await refreshCharacter(intent.characterId);
}

useDataStore.subscribe(({ scope }, before) => {
  if (scope !== before.scope) void consumeShareIntent();
});

follow(kez.onAuthState, async () => (await kez.authSnapshot()).state, adopt);
kez.onPasswordRecovery(() => setPasswordRecovery(true));
