import type { AuthChangeEvent, Session } from '@supabase/supabase-js';
import type { AuthSnapshot } from '#shared/account';
import { IpcChannel } from '#shared/ipc/contract';
import { getCurrentAuthState, setAuthState, signedInUserId, toAuthUser } from '../hosted/authState';
import { currentSession, dropSessionLocally, getClient } from '../hosted/client';
import { readPersistedSession } from '../hosted/persistedSession';
import { isScopeSwitchPending } from '../profile/barrier';
import { currentUserId, getActiveScope } from '../profile/scope';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { capture, resetUser } from '../telemetry/analytics';
import { onMainWindow } from '../windows/mainWindow';
import { windowNamed } from '../windows/named';
import { pushTo } from '../windows/push';
import { afterSignIn } from './afterSignIn';
import { followVerification } from './verification';

const SNAPSHOT_WAIT_MS = 30_000;
/** What the service answers for a session that will never be good again. */
const REJECTED = [400, 401, 403];

type SwitchScope = (userId: string | null, options: { restored: boolean }) => Promise<void>;

let switchScope: SwitchScope;
/** Tells a sign-in from the many other times that the client speaks of its session. */
let lastToken: string | undefined;
/** Goes up with each sign-in and sign-out, so that what was asked before can tell it is stale. */
let turn = 0;
/** The account that has signed in and whose profile isn't open yet. */
let arriving: string | null = null;
/** The account whose profile was asked for last. */
let headingFor: string | null = null;
let hasAskedToLeave = false;
let lastSwitch: Promise<unknown> = Promise.resolve();

/** Settles once the profile of whoever is signed in by now is open, or can't be opened. */
export const profileFollowed = () => lastSwitch;

let markLoaded: () => void;
let isLoaded = false;
/** Settles once sign-ins and sign-outs are heard of. */
const loaded = new Promise<void>((resolve) => {
  markLoaded = () => {
    isLoaded = true;
    resolve();
  };
});

/**
 * Lets a request that comes early in a start wait until its outcome will be heard of, and whoever
 * asks until the profile has followed.
 */
export const onceReady =
  <Args extends unknown[], T>(answer: (...args: Args) => Promise<T>) =>
  async (...args: Args): Promise<T> => {
    await loaded;
    const outcome = await answer(...args);
    await profileFollowed();
    return outcome;
  };

/** From now on the open profile is that of whoever is signed in. */
export async function followAccounts(withSwitch: SwitchScope): Promise<void> {
  switchScope = withSwitch;
  headingFor = currentUserId();
  try {
    const stored = await readPersistedSession().catch((error: Error) => {
      logger.warn(`reading the stored session failed: ${error.message}`);
      return null;
    });
    lastToken = stored?.access_token;
    const { auth } = await getClient();
    auth.onAuthStateChange(heed);
    if (stored) renewTokens(true);
  } finally {
    markLoaded();
  }
  followVerification();
  const userId = signedInUserId();
  if (!userId) return;
  void rejectDeadSession();
  if (userId === currentUserId()) void welcome(userId);
  else follow({ restored: true });
}

function heed(event: AuthChangeEvent, session: Session | null): void {
  if (event === 'PASSWORD_RECOVERY') askForNewPassword();
  if (event === 'INITIAL_SESSION' && !session && signedInUserId()) void reconsider();
  else accept(event, session);
}

/** A mail's link may be opened while the main window is closed: its next page asks then. */
function askForNewPassword(): void {
  const ask = () => pushTo('main', IpcChannel.auth.passwordRecovery);
  if (windowNamed('main')) {
    ask();
    return;
  }
  const stopWaiting = onMainWindow((window) => {
    stopWaiting();
    window.webContents.once('did-finish-load', ask);
  });
}

/** Without a connection the client may fail to load a session that is there all the same. */
async function reconsider(): Promise<void> {
  const before = turn;
  const stored = await readPersistedSession().catch(() => null);
  if (turn !== before) return;
  if (stored && stored.user.id === signedInUserId()) {
    logger.info('session load failed (offline?); keeping the stored session');
  } else {
    accept('INITIAL_SESSION', null);
  }
}

function accept(event: AuthChangeEvent, session: Session | null): void {
  const token = session?.access_token;
  const isSignIn = (event === 'SIGNED_IN' || event === 'PASSWORD_RECOVERY') && token !== lastToken;
  lastToken = token;
  if (isSignIn || !session) {
    turn++;
    renewTokens(isSignIn);
  }
  if (session) setAuthState({ kind: 'signed_in', user: toAuthUser(session.user) });
  else setAuthState({ kind: 'local' });
  if (isSignIn) {
    arriving = signedInUserId();
    hasAskedToLeave = false;
  } else if (!session) {
    arriving = null;
  }
  if (isSignIn || signedInUserId() !== headingFor) follow({ restored: event !== 'SIGNED_OUT' });
}

/** Nothing wakes for a token that nobody has. */
async function renewTokens(needed: boolean): Promise<void> {
  const { auth } = await getClient();
  await (needed ? auth.startAutoRefresh() : auth.stopAutoRefresh());
}

/** Opens the profile of whoever is signed in by now. */
function follow({ restored }: { restored: boolean }): void {
  const userId = signedInUserId();
  const began = turn;
  headingFor = userId;
  const switched = switchScope(userId, { restored: restored && arriving === null });
  lastSwitch = switched.catch(() => {});
  switched.then(
    () => {
      if (turn !== began) return;
      if (userId) return welcome(userId);
      if (!restored) tellOfSignOut();
      resetUser();
    },
    (error: Error) => {
      logger.warn(`scope switch failed: ${error.message}`);
      // The client's next word tries again.
      if (turn === began) headingFor = currentUserId();
    },
  );
}

async function welcome(userId: string): Promise<void> {
  const began = turn;
  const returning = arriving !== userId;
  arriving = null;
  const isStillTheirs = () => turn === began && currentUserId() === userId;
  await afterSignIn(userId, { returning, isStillTheirs });
}

function tellOfSignOut(): void {
  capture('signed_out', hasAskedToLeave ? {} : { reason: 'session_rejected' });
  hasAskedToLeave = false;
}

/** Signs out whose account is gone or whose session was ended elsewhere, if the service says so. */
async function rejectDeadSession(): Promise<void> {
  const began = turn;
  const { auth } = await getClient();
  // A clock that runs late takes an old token for a good one: then a new one is all it needs.
  for (const ask of [() => auth.getUser(), () => auth.refreshSession()]) {
    const { error } = await ask().catch((error: Error) => ({ error }));
    if (!error || turn !== began) return;
    const status = 'status' in error ? error.status : undefined;
    if (!status || !REJECTED.includes(status)) {
      logger.info(`session validation inconclusive (status ${status ?? 'none'}); keeping session`);
      return;
    }
  }
  logger.warn('persisted session invalid (user deleted/revoked) — signing out');
  await endSession();
}

/** Signs out: on this device alone where the service can't be told. Never rejects. */
export async function endSession({ byUser = false } = {}): Promise<void> {
  if (byUser) hasAskedToLeave = true;
  const began = turn;
  const session = await currentSession().catch(() => null);
  if (session) {
    const { auth } = await getClient();
    const { error } = await auth.admin.signOut(session.accessToken);
    if (error) logger.warn(`sign-out goes on locally, the service failed: ${error.message}`);
  }
  if (turn !== began) return;
  await dropSessionLocally();
  // The client has said so itself, unless it couldn't forget the session.
  if (turn === began && signedInUserId()) accept('SIGNED_OUT', null);
}

/** Who is signed in, and whether their profile is open. */
export async function getAuthSnapshot(waitMs = SNAPSHOT_WAIT_MS): Promise<AuthSnapshot> {
  await settlesWithin(loaded, waitMs);
  return {
    state: getCurrentAuthState(),
    scopeReady: isLoaded && !isScopeSwitchPending() && currentUserId() === signedInUserId(),
    loaded: isLoaded,
    scope: getActiveScope(),
  };
}
