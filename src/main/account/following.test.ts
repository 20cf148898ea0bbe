import { AuthError } from '@supabase/supabase-js';
import { beforeEach, expect, test, vi } from 'vitest';
import { listCharacters, saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { getCurrentAuthState, setAuthState, signedInUserId, toAuthUser } from '../hosted/authState';
import { currentSession, getClient } from '../hosted/client';
import { SESSION_KEY, sessionStore } from '../hosted/sessionStore';
import { getTosAcceptance, recordAcceptance } from '../hosted/terms';
import { hostedProvider } from '../llm/provider';
import { currentUserId, setActiveScope } from '../profile/scope';
import { capture, identifyUser, resetUser } from '../telemetry/analytics';
import { followAccessToken } from './botToken';
import { followAccounts, getAuthSnapshot, onceReady } from './following';
import { leaveAccount } from './import/deletedAccounts';
import { markLocalImportOffered, wasLocalImportOffered } from './import/offers';
import { readLapsedUser } from './lapsedUser';
import { signOut } from './leaving';
import { signInWithPassword } from './signIn';
import { ana, follow, leaveSession, sam, testAccounts } from './testAccounts';

vi.mock('../telemetry/analytics', () => ({
  capture: vi.fn(),
  identifyUser: vi.fn(async () => {}),
  resetUser: vi.fn(),
}));

const AUTH = '/supabase/auth';
const USER = '/supabase/auth/v1/user';
const RENEWAL = '/supabase/auth/v1/token';
const scripted = testAccounts();

/** Sets up the program as after a start with a signed-in user. */
async function startAs(email: string, expiresIn?: number) {
  const { user, session } = await leaveSession(scripted.cloud, email, expiresIn);
  setActiveScope(user.id);
  setAuthState({ kind: 'signed_in', user: toAuthUser(session.user as never) });
  return user;
}

beforeEach(() => void vi.clearAllMocks());
const events = () => vi.mocked(capture).mock.calls;

test('each sign-in and sign-out changes the profile, and is tracked once', async () => {
  await follow();
  const samId = scripted.cloud.accounts.find(sam.email)?.id ?? '';
  await markLocalImportOffered(samId);
  await signInWithPassword(sam);
  await vi.waitFor(() => expect(events()).toEqual([['signed_in']]));
  // If the program ends before the user answers the new offer, the next start repeats it.
  expect(await wasLocalImportOffered(samId)).toBe(false);
  expect(currentUserId()).toBe(samId);
  expect(identifyUser).toHaveBeenCalledWith(samId);
  await signInWithPassword(ana);
  await vi.waitFor(() => expect(events()).toHaveLength(2));
  await signOut();
  await vi.waitFor(() => expect(resetUser).toHaveBeenCalledTimes(1));
  expect(events().at(-1)).toEqual(['signed_out', {}]);
  expect(await getAuthSnapshot()).toEqual({
    state: { kind: 'local' },
    scopeReady: true,
    loaded: true,
    scope: 'local',
  });
});

test('a sign-out keeps the sessions of other computers', async () => {
  const { accounts } = scripted.cloud;
  const { session } = await leaveSession(scripted.cloud, sam.email);
  await follow();
  await signInWithPassword(sam);
  expect(accounts.state.sessions).toHaveLength(2);
  await signOut();
  await vi.waitFor(() =>
    expect(accounts.state.sessions).toMatchObject([{ accessToken: session.access_token }]),
  );
});

test('companions in games always get the latest token', async () => {
  await startAs(sam.email);
  const tokens = vi.fn();
  const stop = await followAccessToken(tokens);
  await follow();
  await vi.waitFor(() => expect(tokens).toHaveBeenCalledTimes(1));
  await signInWithPassword(ana);
  const latest = () => scripted.cloud.accounts.state.sessions.at(-1)?.accessToken;
  expect(tokens).toHaveBeenLastCalledWith(latest());
  await (await getClient()).auth.refreshSession();
  expect(tokens).toHaveBeenLastCalledWith(latest());
  await signOut();
  expect(tokens).toHaveBeenLastCalledWith(null);
  stop();
});

test('a session that the service ended elsewhere ends here', async () => {
  await startAs(sam.email);
  scripted.cloud.accounts.state.sessions = [];
  await follow();
  await vi.waitFor(() =>
    expect(events()).toEqual([['signed_out', { reason: 'session_rejected' }]]),
  );
  expect(currentUserId()).toBeNull();
  expect(await sessionStore.getItem(SESSION_KEY)).toBeNull();
  expect(getCurrentAuthState()).toMatchObject({ kind: 'local', lapsed: { email: sam.email } });

  // The user can still leave the account after they have used another one.
  const { id } = scripted.cloud.accounts.find(sam.email) ?? {};
  await saveCharacter(testCompanion({ owner: id }), { scope: id });
  await vi.waitFor(async () => expect(await readLapsedUser()).toMatchObject({ id }));
  await signInWithPassword(ana);
  await signOut();
  const offered = { kind: 'local', lapsed: { id } };
  await vi.waitFor(() => expect(getCurrentAuthState()).toMatchObject(offered));
  await vi.waitFor(() => expect(events().at(-1)).toEqual(['signed_out', {}]));
  await follow();
  expect(getCurrentAuthState()).toMatchObject(offered);
  await leaveAccount();
  expect(await listCharacters()).toMatchObject([{ name: 'Mira', owner: null }]);
  expect(await readLapsedUser()).toBeUndefined();
});

test('a session that ends during a chat is noticed at once', async () => {
  await follow();
  await signInWithPassword(sam);
  const { call } = await hostedProvider();
  scripted.cloud.accounts.state.sessions = [];
  const request = {
    system: [],
    messages: [{ role: 'user' as const, content: 'hi' }],
    maxTokens: 9,
  };
  await expect(call({ ...request, maxRetries: 0 })).rejects.toThrow('LLM_SIGNED_OUT');
  await vi.waitFor(() =>
    expect(getCurrentAuthState()).toMatchObject({ kind: 'local', lapsed: { email: sam.email } }),
  );
});

test('a refused renewal signs out, and the page shows which user it was', async () => {
  const { accounts } = scripted.cloud;
  await follow();
  accounts.expiresIn = -10;
  await signInWithPassword(sam);
  accounts.state.sessions = [];
  await (await getClient()).auth.refreshSession();
  expect(getCurrentAuthState()).toMatchObject({ kind: 'local', lapsed: { email: sam.email } });
  accounts.expiresIn = 3600;
  await signInWithPassword(sam);
  await signOut();
  expect(getCurrentAuthState()).toEqual({ kind: 'local' });
});

test('a clock that is late causes no sign-out', async () => {
  const { state } = scripted.cloud.accounts;
  const user = await startAs(sam.email);
  for (const session of state.sessions) session.expiresAt = 0;
  await follow();
  await vi.waitFor(async () => {
    const [renewed] = state.sessions.filter(({ expiresAt }) => expiresAt > 0);
    expect(await sessionStore.getItem(SESSION_KEY)).toContain(renewed?.accessToken ?? 'none yet');
  });
  expect(signedInUserId()).toBe(user.id);
});

test('accepted terms are found even if a late clock hides that the token has expired', async () => {
  const user = await startAs(sam.email);
  await recordAcceptance(user.id);
  for (const session of scripted.cloud.accounts.state.sessions) session.expiresAt = 0;
  expect(await getTosAcceptance(user.id)).toBe(true);
  // Nothing is known about them once the service has ended the session.
  scripted.cloud.accounts.state.sessions = [];
  expect(await getTosAcceptance(user.id)).toBeNull();
});

test('a clock that is days ahead doesn’t make new tokens look expired', async () => {
  const { cloud } = scripted;
  const { user, session } = await leaveSession(cloud, sam.email);
  await follow();
  cloud.answer({ ...session, expires_at: 1 }, { when: RENEWAL });
  await signInWithPassword(sam);
  const asked = { userId: user.id, accessToken: session.access_token };
  expect([await currentSession(), await currentSession()]).toEqual([asked, asked]);
  const renewals = () => cloud.requests.filter(({ path }) => path === RENEWAL).length;
  expect(renewals()).toBe(1);

  // The clock was a day ahead when the token was stored, so its age is unknown.
  const dayLater = Math.floor(Date.now() / 1000) + 86_400;
  await sessionStore.setItem(SESSION_KEY, JSON.stringify({ ...session, expires_at: dayLater }));
  expect((await currentSession())?.accessToken).not.toBe(session.access_token);
  expect(renewals()).toBe(2);
});

test('a session stays if the service is too busy to renew it', async () => {
  const { cloud } = scripted;
  const user = await startAs(sam.email, -10);
  const busy = { code: 429, error_code: 'over_request_rate_limit', msg: 'Too many requests' };
  cloud.fail(429, busy, { when: RENEWAL });
  await follow();
  await vi.waitFor(async () => {
    const { expires_at } = JSON.parse((await sessionStore.getItem(SESSION_KEY)) ?? '{}');
    expect(expires_at * 1000).toBeGreaterThan(Date.now());
  });
  expect(signedInUserId()).toBe(user.id);
});

test('a late refusal of an old session doesn’t end a newer one', async () => {
  const { cloud } = scripted;
  await startAs(sam.email);
  let refuse = () => {};
  const until = new Promise<void>((resolve) => {
    refuse = resolve;
  });
  cloud.fail(403, { code: 403, msg: 'User not found' }, { when: USER, until });
  await follow();
  await vi.waitFor(() => expect(cloud.requests.some(({ path }) => path === USER)).toBe(true));
  await signInWithPassword(ana);
  const anaId = signedInUserId();
  refuse();
  await vi.waitFor(() => expect(currentUserId()).toBe(anaId));
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(getCurrentAuthState()).toMatchObject({ user: { email: ana.email } });
});

test('a user who is offline stays signed in, and can sign out', async () => {
  const { cloud } = scripted;
  const user = await startAs(sam.email, -10);
  cloud.refuse({ when: AUTH, always: true });
  await follow();
  await vi.waitFor(() => expect(cloud.requests.length).toBeGreaterThan(1));
  expect(signedInUserId()).toBe(user.id);

  await signOut();
  expect(await getAuthSnapshot()).toMatchObject({ state: { kind: 'local' }, scope: 'local' });
  expect(await sessionStore.getItem(SESSION_KEY)).toBeNull();
});

test('a sign-out doesn’t wait for a service that doesn’t answer', async () => {
  const { cloud } = scripted;
  await follow();
  await signInWithPassword(sam);
  const { admin } = (await getClient()).auth;
  const request = vi.spyOn(admin, 'signOut');
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  cloud.hold('/supabase/auth/v1/logout', until);
  await signOut();
  expect(await getAuthSnapshot()).toMatchObject({ state: { kind: 'local' }, scope: 'local' });
  expect(request.mock.settledResults).toMatchObject([{ type: 'incomplete' }]);
  answer();
  await vi.waitFor(() =>
    expect(request.mock.settledResults).toMatchObject([{ value: { error: null } }]),
  );
});

test('a sign-out that waits for a slow renewal doesn’t end the next session', async () => {
  await follow();
  await signInWithPassword(sam);
  const { auth } = await getClient();
  let giveUp = (_: Awaited<ReturnType<typeof auth.getSession>>) => {};
  const renewal = vi.spyOn(auth, 'getSession').mockReturnValue(
    new Promise((resolve) => {
      giveUp = resolve;
    }),
  );
  const request = vi.spyOn(auth.admin, 'signOut');
  await signOut();
  renewal.mockRestore();
  await signInWithPassword(ana);
  giveUp({ data: { session: null }, error: new AuthError('no answer') });
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(request).not.toHaveBeenCalled();
});

test('an address that was confirmed on another device is noticed', async () => {
  const { cloud } = scripted;
  const account = cloud.accounts.find(sam.email);
  if (account) account.confirmedAt = null;
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  await startAs(sam.email);
  await follow();
  const asked = () => cloud.requests.filter(({ path }) => path === USER).length;
  await vi.waitFor(() => expect(asked()).toBeGreaterThan(1));
  expect(getCurrentAuthState()).toMatchObject({ user: { emailVerified: false } });
  if (account) account.confirmedAt = new Date().toISOString();
  vi.advanceTimersByTime(10_000);
  await vi.waitFor(() =>
    expect(getCurrentAuthState()).toMatchObject({ user: { emailVerified: true } }),
  );
  vi.useRealTimers();
});

test('a sign-in fails if its profile can’t be opened, and the user can try again', async () => {
  const switches = vi.fn().mockRejectedValueOnce(new Error('disk full'));
  await followAccounts(async (userId) => {
    await switches();
    setActiveScope(userId);
  });
  const signIn = onceReady(signInWithPassword);
  await expect(signIn(sam)).rejects.toThrow('disk full');
  expect(await getAuthSnapshot()).toMatchObject({ state: { kind: 'local' }, scopeReady: true });
  expect(await signIn(sam)).toEqual({ ok: true });
  await vi.waitFor(() => expect(events().at(-1)).toEqual(['signed_in']));
  expect(await getAuthSnapshot()).toMatchObject({ scopeReady: true });
});

test('the steps after a sign-in are skipped if another account signs in', async () => {
  let open = () => {};
  const until = new Promise<void>((resolve) => {
    open = resolve;
  });
  await followAccounts(async (userId) => {
    await until;
    setActiveScope(userId);
  });
  await signInWithPassword(sam);
  await signInWithPassword(ana);
  open();
  await vi.waitFor(() => expect(events()).toEqual([['signed_in']]));
  expect(vi.mocked(identifyUser).mock.calls).toEqual([[signedInUserId()]]);
});
