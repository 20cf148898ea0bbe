import type { AuthState } from '#shared/account';
import {
  getCurrentAuthState,
  onAuthStateChanged,
  setAuthState,
  signedInUserId,
  toAuthUser,
} from '../hosted/authState';
import { getClient } from '../hosted/client';

const EMAIL_POLL_INTERVAL_MS = 10_000;

const isUnverified = (state: AuthState) => state.kind === 'signed_in' && !state.user.emailVerified;

let timer: NodeJS.Timeout | undefined;

/** Checks regularly whether the signed-in user has confirmed their address, until they have. */
export function followVerification(): void {
  onAuthStateChanged(pollIfUnverified);
  pollIfUnverified(getCurrentAuthState());
}

function pollIfUnverified(state: AuthState): void {
  if (isUnverified(state) === Boolean(timer)) return;
  clearInterval(timer);
  timer = undefined;
  if (!isUnverified(state)) return;
  const recheck = () => void checkVerification().catch(() => {});
  timer = setInterval(recheck, EMAIL_POLL_INTERVAL_MS);
  recheck();
}

async function checkVerification(): Promise<void> {
  const userId = signedInUserId();
  const { auth } = await getClient();
  const { user } = (await auth.getUser()).data;
  if (!user?.email_confirmed_at || signedInUserId() !== userId) return;
  // Get a new token, which contains the confirmation. The client then reports the change.
  await auth.refreshSession().catch(() => {});
  if (signedInUserId() !== userId || !isUnverified(getCurrentAuthState())) return;
  setAuthState({ kind: 'signed_in', user: toAuthUser(user) });
}
