import type { AuthChangeEvent, Session } from '@supabase/supabase-js';
import type { AuthSnapshot, AuthUser } from '#shared/account';
import { IpcChannel } from '#shared/ipc/contract';
import { getCurrentAuthState, setAuthState, signedInUserId, toAuthUser } from '../hosted/authState';
import {
  currentSession,
  dropSessionLocally,
  getClient,
  type HostedSession,
} from '../hosted/client';
import { onSessionRefused } from '../hosted/hostedSession';
import { readPersistedSession } from '../hosted/persistedSession';
import { isScopeSwitchPending } from '../profile/barrier';
import { currentUserId, getActiveScope } from '../profile/scope';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { capture, resetUser } from '../telemetry/analytics';
import { pushWhenReady } from '../windows/pushWhenReady';
import { afterSignIn } from './afterSignIn';
import { forgetLapsedUser, readLapsedUser, storeLapsedUser } from './lapsedUser';
import { followVerification } from './verification';

const SNAPSHOT_WAIT_MS = 30_000;
/** How long a sign-out waits for a new token, without which the service ignores it. */
const RENEWAL_PATIENCE_MS = 1000;
/** The statuses of a session that is permanently invalid. */
const REJECTED = [400, 401, 403];

type SwitchScope = (userId: string | null, options: { restored: boolean }) => Promise<void>;

/** The time between two sign-ins or sign-outs. `userId` is `null` if no account is signed in. */
interface Visit {
  userId: string | null;
  /** The current token. An event with the same one isn't a new sign-in. */
  token?: string;
  /**
   * Whether it began with a sign-in or sign-out. Otherwise the program only noticed the current
   * state.
   */
  isNew: boolean;
  /** Whether the switch to the user's profile was requested. */
  isFollowed: boolean;
  isEndedByUser?: boolean;
  /** The user whose sign-in the service has ended. */
  lapsed?: AuthUser;
}

/** The current visit. Asynchronous work remembers it, and stops if it has changed. */
let visit: Visit = { userId: null, isNew: false, isFollowed: true };
let switchScope: SwitchScope;
let lastSwitch: Promise<unknown> = Promise.resolve();

/** Why the profile of a new sign-in couldn't be opened. */
let openingFailure: Error | undefined;

/** Resolves once the signed-in user's profile is open, or couldn't be opened. */
export const profileFollowed = () => lastSwitch;

let markLoaded: () => void;
let isLoaded = false;
/** Resolves once this file follows sign-ins and sign-outs. */
const loaded = new Promise<void>((resolve) => {
  markLoaded = () => {
    isLoaded = true;
    resolve();
  };
});

/**
 * Wraps a request that signs in or out. It waits until sign-ins are followed, and resolves once the
 * profile has changed too. Rejects if that fails.
 */
export const onceReady =
  <Args extends unknown[], T>(request: (...args: Args) => Promise<T>) =>
  async (...args: Args): Promise<T> => {
    await loaded;
    openingFailure = undefined;
    const outcome = await request(...args);
    await profileFollowed();
    if (openingFailure) throw openingFailure;
    return outcome;
  };

/** Starts to open the profile of each account that signs in. */
export async function followAccounts(withSwitch: SwitchScope): Promise<void> {
  switchScope = withSwitch;
  const userId = signedInUserId();
  visit = { userId, isNew: false, isFollowed: userId === currentUserId() };
  try {
    if (!userId) await recallLapsedUser();
    const stored = await readPersistedSession().catch((error: Error) => {
      logger.warn(`reading the stored session failed: ${error.message}`);
      return null;
    });
    visit.token = stored?.access_token;
    const { auth } = await getClient();
    auth.onAuthStateChange(onAuthEvent);
    if (stored) setTokenRenewal(true);
  } finally {
    markLoaded();
  }
  followVerification();
  // A new password on another computer ends the session here.
  onSessionRefused(() => {
    if (signedInUserId()) void rejectDeadSession();
  });
  if (!userId) return;
  void rejectDeadSession();
  if (visit.isFollowed) void runSignInSteps(visit, userId);
  else follow();
}

function onAuthEvent(event: AuthChangeEvent, session: Session | null): void {
  if (event === 'PASSWORD_RECOVERY') pushWhenReady(IpcChannel.auth.passwordRecovery);
  if (event === 'INITIAL_SESSION' && !session && signedInUserId()) void checkMissingSession();
  else applySession(event, session);
}

/** Checks a missing session: without a connection, the client may fail to load a stored one. */
async function checkMissingSession(): Promise<void> {
  const ownVisit = visit;
  const stored = await readPersistedSession().catch(() => null);
  if (visit !== ownVisit) return;
  if (stored && stored.user.id === signedInUserId()) {
    logger.info('session load failed (offline?); keeping the stored session');
  } else {
    applySession('INITIAL_SESSION', null);
  }
}

function applySession(event: AuthChangeEvent, session: Session | null): void {
  const token = session?.access_token;
  const userId = session?.user.id.toLowerCase() ?? null;
  const isSignIn =
    (event === 'SIGNED_IN' || event === 'PASSWORD_RECOVERY') && token !== visit.token;
  if (isSignIn || userId !== visit.userId) {
    visit = {
      userId,
      isNew: isSignIn || event === 'SIGNED_OUT',
      isFollowed: false,
      lapsed: userId ? undefined : lapsingUser(),
    };
    const { lapsed } = visit;
    const stored = lapsed ? storeLapsedUser(lapsed) : forgetLapsedUser(userId);
    stored.catch((error: Error) =>
      logger.warn(`whose sign-in has ended can't be stored: ${error.message}`),
    );
    void setTokenRenewal(userId !== null);
    if (!userId && !lapsed) void recallLapsedUser();
  }
  visit.token = token;
  if (session) setAuthState({ kind: 'signed_in', user: toAuthUser(session.user) });
  else setAuthState({ kind: 'local', lapsed: visit.lapsed });
  if (!visit.isFollowed) follow();
}

/** Offers again to keep the companions of an account whose session ended earlier. */
async function recallLapsedUser(): Promise<void> {
  const ownVisit = visit;
  const lapsed = await readLapsedUser().catch(() => undefined);
  if (visit !== ownVisit || !lapsed) return;
  visit.lapsed = lapsed;
  setAuthState({ kind: 'local', lapsed });
}

/** Returns the signed-in user, unless they asked to sign out. */
function lapsingUser(): AuthUser | undefined {
  const state = getCurrentAuthState();
  return state.kind === 'signed_in' && !visit.isEndedByUser ? state.user : undefined;
}

/** Renews tokens only while an account is signed in, so that no timer runs without one. */
async function setTokenRenewal(needed: boolean): Promise<void> {
  const { auth } = await getClient();
  await (needed ? auth.startAutoRefresh() : auth.stopAutoRefresh());
}

/** Opens the signed-in user's profile. */
function follow(): void {
  const ownVisit = visit;
  const { userId, isNew, lapsed } = ownVisit;
  ownVisit.isFollowed = true;
  const switched = switchScope(userId, { restored: !isNew });
  lastSwitch = switched.catch(async (error: Error) => {
    logger.warn(`scope switch failed: ${error.message}`);
    // The client's next event tries again.
    ownVisit.isFollowed = false;
    if (!userId || !isNew || visit !== ownVisit) return;
    // Otherwise, the sign-in form would wait for the profile.
    openingFailure = error;
    await endSession({ byUser: true });
  });
  switched.then(
    () => {
      if (visit !== ownVisit) return;
      if (userId) return runSignInSteps(ownVisit, userId);
      if (isNew) capture('signed_out', lapsed ? { reason: 'session_rejected' } : {});
      resetUser();
    },
    () => {},
  );
}

const runSignInSteps = (ownVisit: Visit, userId: string): Promise<void> =>
  afterSignIn(userId, {
    returning: !ownVisit.isNew,
    isCurrent: () => visit === ownVisit && currentUserId() === userId,
  });

/** Signs out if the service says that the account was deleted or the session was ended. */
async function rejectDeadSession(): Promise<void> {
  const ownVisit = visit;
  const { auth } = await getClient();
  // If the clock is late, an expired token looks valid. Then renewing it is enough.
  for (const ask of [() => auth.getUser(), () => auth.refreshSession()]) {
    const { error } = await ask().catch((error: Error) => ({ error }));
    if (!error || visit !== ownVisit) return;
    const status = 'status' in error ? error.status : undefined;
    if (!status || !REJECTED.includes(status)) {
      logger.info(`session validation inconclusive (status ${status ?? 'none'}); keeping session`);
      return;
    }
  }
  logger.warn('persisted session invalid (user deleted/revoked) — signing out');
  await endSession();
}

/** Signs out on this device, and lets the service know without waiting for it. Never rejects. */
export async function endSession({ byUser = false } = {}): Promise<void> {
  const ownVisit = visit;
  if (byUser) ownVisit.isEndedByUser = true;
  const renewed = currentSession().catch(() => null);
  // After a slow renewal, this may be the session of the next sign-in.
  const session = (await settlesWithin(renewed, RENEWAL_PATIENCE_MS)) ? await renewed : null;
  if (visit !== ownVisit) return;
  if (session) void endSessionAtService(session);
  await dropSessionLocally();
  // Usually the client has already reported this, unless it couldn't delete the session.
  if (visit === ownVisit && ownVisit.userId) applySession('SIGNED_OUT', null);
}

async function endSessionAtService({ accessToken }: HostedSession): Promise<void> {
  const { auth } = await getClient();
  // By default, this would end the account's sessions on all computers.
  const { error } = await auth.admin.signOut(accessToken, 'local');
  if (error) logger.warn(`signed out only locally, the service failed: ${error.message}`);
}

/** Returns who is signed in, and whether their profile is open. */
export async function getAuthSnapshot(waitMs = SNAPSHOT_WAIT_MS): Promise<AuthSnapshot> {
  await settlesWithin(loaded, waitMs);
  return {
    state: getCurrentAuthState(),
    scopeReady: isLoaded && !isScopeSwitchPending() && currentUserId() === signedInUserId(),
    loaded: isLoaded,
    scope: getActiveScope(),
  };
}
