import type { BrowserWindow } from 'electron';
import type { AuthState, AuthUser } from '#shared/account';
import { IpcChannel } from '#shared/ipc/contract';
import { profileScopeReady } from '../profile/scopeReady';
import { Listeners } from '../service/listeners';
import { pushTo } from '../windows/push';

let current: AuthState = { kind: 'local' };
const changed = new Listeners<AuthState>('auth state');

export const getCurrentAuthState = (): AuthState => current;

/** The signed-in user's id in lower case, or `null` if no account is signed in. */
export const signedInUserId = (): string | null =>
  current.kind === 'signed_in' ? current.user.id.toLowerCase() : null;

/** Calls `listener` each time the state is set, even to the same value. */
export const onAuthStateChanged = (listener: (state: AuthState) => void) => changed.add(listener);

/** Sets the state, and notifies the main window and all listeners. Doesn't switch the profile. */
export function setAuthState(state: AuthState): void {
  current = state;
  pushTo('main', IpcChannel.auth.state, state);
  changed.notify(state);
}

/** Pushes the state to the main window's page each time it loads. */
export function pushAuthStateOnLoad(window: BrowserWindow): void {
  window.webContents.on('did-finish-load', async () => {
    await profileScopeReady;
    pushTo('main', IpcChannel.auth.state, current);
  });
}

interface BackendUser {
  id: string;
  email?: string;
  email_confirmed_at?: string | null;
  created_at: string;
}

export const toAuthUser = (user: BackendUser): AuthUser => ({
  id: user.id,
  email: user.email ?? '',
  emailVerified: Boolean(user.email_confirmed_at),
  createdAt: user.created_at,
});
