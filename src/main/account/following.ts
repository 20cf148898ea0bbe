import type { AuthChangeEvent, Session } from '@supabase/supabase-js';
import type { AuthSnapshot, AuthUser } from '#shared/account';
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
import { forgetLapsedUser, readLapsedUser, storeLapsedUser } from './lapsedUser';
import { followVerification } from './verification';

const SNAPSHOT_WAIT_MS = 30_000;
/** What the service answers for a session that will never be good again. */
const REJECTED = [400, 401, 403];

type SwitchScope = (userId: string | null, options: { restored: boolean }) => Promise<void>;

/** Somebody's time here, or nobody's: from a sign-in or sign-out to the next. */
interface Visit {
  userId: string | null;
  /** Tells a sign-in from the many other times that the client speaks of its session. */
  token?: string;
  /** It began with a sign-in or a sign-out. Others are only found to be here still, or gone. */
  isNew: boolean;
  /** Their profile was asked for. */
  isFollowed: boolean;
  hasAskedToLeave?: boolean;
  /** Nobody is here since the service ended this user's visit. */
  lapsed?: AuthUser;
}

/** The one of now. Work that waits notes it before, and stops if there is another one after. */
let visit: Visit = { userId: null, isNew: false, isFollowed: true };
let switchScope: SwitchScope;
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
 * For requests that sign somebody in or out. One that comes early in a start waits until that would be
 * heard of, and each is answered only once the profile has followed.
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
  const userId = signedInUserId();
  visit = { userId, isNew: false, isFollowed: userId === currentUserId() };
  try {
    if (!userId) {
      visit.lapsed = await readLapsedUser().catch(() => undefined);
      setAuthState({ kind: 'local', lapsed: visit.lapsed });
    }
    const stored = await readPersistedSession().catch((error: Error) => {
      logger.warn(`reading the stored session failed: ${error.message}`);
      return null;
    });
    visit.token = stored?.access_token;
    const { auth } = await getClient();
    auth.onAuthStateChange(heed);
    if (stored) renewTokens(true);
  } finally {
    markLoaded();
  }
  followVerification();
  if (!userId) return;
  void rejectDeadSession();
  if (visit.isFollowed) void welcome(visit, userId);
  else follow();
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
  const mine = visit;
  const stored = await readPersistedSession().catch(() => null);
  if (visit !== mine) return;
  if (stored && stored.user.id === signedInUserId()) {
    logger.info('session load failed (offline?); keeping the stored session');
  } else {
    accept('INITIAL_SESSION', null);
  }
}

function accept(event: AuthChangeEvent, session: Session | null): void {
  const token = session?.access_token;
  const userId = session?.user.id.toLowerCase() ?? null;
  const isSignIn =
    (event === 'SIGNED_IN' || event === 'PASSWORD_RECOVERY') && token !== visit.token;
  if (isSignIn || userId !== visit.userId) {
    visit = {
      userId,
      isNew: isSignIn || event === 'SIGNED_OUT',
      isFollowed: false,
      lapsed: userId ? undefined : whoseVisitLapses(),
    };
    const { lapsed } = visit;
    const noted = lapsed ? storeLapsedUser(lapsed) : forgetLapsedUser(userId);
    noted.catch((error: Error) =>
      logger.warn(`whose sign-in has ended can't be stored: ${error.message}`),
    );
    void renewTokens(userId !== null);
  }
  visit.token = token;
  if (session) setAuthState({ kind: 'signed_in', user: toAuthUser(session.user) });
  else setAuthState({ kind: 'local', lapsed: visit.lapsed });
  if (!visit.isFollowed) follow();
}

/** The user whose visit ends although they never asked to leave. */
function whoseVisitLapses(): AuthUser | undefined {
  const state = getCurrentAuthState();
  return state.kind === 'signed_in' && !visit.hasAskedToLeave ? state.user : undefined;
}

/** Nothing wakes for a token that nobody has. */
async function renewTokens(needed: boolean): Promise<void> {
  const { auth } = await getClient();
  await (needed ? auth.startAutoRefresh() : auth.stopAutoRefresh());
}

/** Opens the profile of whoever is here by now. */
function follow(): void {
  const mine = visit;
  const { userId, isNew } = mine;
  mine.isFollowed = true;
  const switched = switchScope(userId, { restored: !isNew });
  lastSwitch = switched.catch(() => {});
  switched.then(
    () => {
      if (visit !== mine) return;
      if (userId) return welcome(mine, userId);
      if (isNew) capture('signed_out', mine.lapsed ? { reason: 'session_rejected' } : {});
      resetUser();
    },
    (error: Error) => {
      logger.warn(`scope switch failed: ${error.message}`);
      // The client's next word tries again.
      mine.isFollowed = false;
    },
  );
}

const welcome = (mine: Visit, userId: string): Promise<void> =>
  afterSignIn(userId, {
    returning: !mine.isNew,
    isStillTheirs: () => visit === mine && currentUserId() === userId,
  });

/** Signs out whose account is gone or whose session was ended elsewhere, if the service says so. */
async function rejectDeadSession(): Promise<void> {
  const mine = visit;
  const { auth } = await getClient();
  // A clock that runs late takes an old token for a good one: then a new one is all it needs.
  for (const ask of [() => auth.getUser(), () => auth.refreshSession()]) {
    const { error } = await ask().catch((error: Error) => ({ error }));
    if (!error || visit !== mine) return;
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
  const mine = visit;
  if (byUser) mine.hasAskedToLeave = true;
  const session = await currentSession().catch(() => null);
  if (session) {
    const { auth } = await getClient();
    const { error } = await auth.admin.signOut(session.accessToken);
    if (error) logger.warn(`sign-out goes on locally, the service failed: ${error.message}`);
  }
  if (visit !== mine) return;
  await dropSessionLocally();
  // The client has said so itself, unless it couldn't forget the session.
  if (visit === mine && mine.userId) accept('SIGNED_OUT', null);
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
