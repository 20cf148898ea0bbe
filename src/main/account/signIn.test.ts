import { rm } from 'node:fs/promises';
import { safeStorage } from 'electron';
import { expect, test, vi } from 'vitest';
import { getCurrentAuthState, setAuthState } from '../hosted/authState';
import { invalidateTosCache, isCloudWriteAllowed } from '../hosted/cloudWrites';
import { recordAcceptance } from '../hosted/terms';
import { paths } from '../profile/paths';
import { resendVerification, verifyEmailCode } from './emailCodes';
import { updatePassword } from './passwords';
import { signInWithPassword } from './signIn';
import { signUpWithPassword } from './signUp';
import { ana, follow, leaveSession, sam, testAccounts } from './testAccounts';

const AUTH = '/supabase/auth/v1';
const scripted = testAccounts();
const birth = { dobYear: 1990, dobMonth: 2, dobDay: 3 };
const newcomer = { email: 'new@example.com', password: 'battery staple', ...birth };
const codeFor = (email: string) =>
  scripted.cloud.accounts.mails.findLast((m) => m.to === email)?.code ?? '';

test.each([
  ['a wrong password', 400, 'Invalid login credentials', 'invalid_credentials', /doesn't match/],
  ['too many tries', 429, 'Request rate limit reached', 'rate_limited', /Hold on/],
  [
    'an invalid address',
    422,
    'Unable to validate email address: invalid format',
    'invalid_email',
    /look like/,
  ],
  ['an error of the server', 500, 'Database error', 'network', /Couldn't reach/],
])('a failed sign-in has a message for the user: %s', async (_, status, msg, code, words) => {
  scripted.cloud.fail(status, { code: status, msg }, { when: `${AUTH}/token` });
  expect(await signInWithPassword(sam)).toEqual({
    ok: false,
    code,
    message: expect.stringMatching(words),
  });
});

test('a sign-in that can’t be stored says that the disk is full', async () => {
  const full = Object.assign(new Error('ENOSPC: no space left, write'), { code: 'ENOSPC' });
  vi.spyOn(safeStorage, 'encryptStringAsync').mockRejectedValue(full);
  expect(await signInWithPassword(sam)).toMatchObject({ ok: false, message: 'ENOSPC' });
});

test('each request reports a missing network or a blocked region', async () => {
  const { cloud } = scripted;
  cloud.refuse({ when: AUTH, always: true });
  expect(await signInWithPassword(sam)).toMatchObject({ code: 'network' });
  expect(await signUpWithPassword(newcomer)).toMatchObject({ code: 'network' });
  expect(await verifyEmailCode({ email: sam.email, code: '123456' })).toMatchObject({
    code: 'network',
  });
  cloud.answer('loc=RU\n', { when: '/cdn-cgi/trace', always: true });
  expect(await signInWithPassword(sam)).toMatchObject({ code: 'region_blocked' });
  expect(await signUpWithPassword(newcomer)).toMatchObject({ code: 'region_blocked' });
});

test('a new user signs up, gets a mailed code, and has accepted the terms', async () => {
  await follow();
  expect(
    await signUpWithPassword({ ...newcomer, dobYear: new Date().getFullYear() - 12 }),
  ).toMatchObject({ code: 'under_13' });
  expect(await signUpWithPassword(newcomer)).toEqual({ ok: true, requiresVerification: true });
  expect(await signUpWithPassword(newcomer)).toMatchObject({ code: 'cooldown' });
  // The user closed the window before the code arrived. The next sign-in mails a new one.
  expect(await signInWithPassword(newcomer)).toEqual({ ok: true, needsVerification: true });
  await vi.waitFor(() => expect(scripted.cloud.accounts.mails).toHaveLength(2));

  const { email } = newcomer;
  expect(await verifyEmailCode({ email, code: 'none' })).toMatchObject({ code: 'invalid_code' });
  expect(await verifyEmailCode({ email, code: '12 34-5' })).toMatchObject({ code: 'invalid_code' });
  expect(await verifyEmailCode({ email, code: codeFor(email) })).toEqual({
    ok: true,
    recovery: false,
  });
  expect(getCurrentAuthState()).toMatchObject({ user: { email, emailVerified: true } });
  expect(await isCloudWriteAllowed()).toBe(true);
});

test('a user whose code was accepted without an answer gets another one', async () => {
  await follow();
  const { email } = newcomer;
  await signUpWithPassword(newcomer);
  scripted.cloud.loseAnswer({ when: `${AUTH}/verify` });
  const check = () => verifyEmailCode({ email, code: codeFor(email) });
  expect(await check()).toMatchObject({ code: 'network' });
  expect(await check()).toMatchObject({ code: 'invalid_code' });
  expect(await resendVerification(email)).toEqual({ ok: true });
  expect(await check()).toEqual({ ok: true, recovery: true });
});

test('terms that the user accepts during a check count at once', async () => {
  const { cloud } = scripted;
  const { id } = (await leaveSession(cloud, sam.email)).user;
  const user = { id, email: sam.email, emailVerified: true, createdAt: '2026-01-01' };
  setAuthState({ kind: 'signed_in', user });
  let answer = () => {};
  const path = '/supabase/rest/v1/tos_acceptance';
  cloud.hold(path, new Promise<void>((resolve) => (answer = resolve)));
  const check = isCloudWriteAllowed();
  await vi.waitFor(() => expect(cloud.requests.at(-1)).toMatchObject({ path }));
  await recordAcceptance(id);
  invalidateTosCache();
  answer();
  expect(await check).toBe(true);
});

test.each([
  ['too many mails', 429, 'Email rate limit exceeded', 'rate_limited', /Hold on/],
  [
    'sign-ups are closed',
    422,
    'Signups not allowed for this instance',
    'unavailable',
    /Try again later/,
  ],
  [
    'the mail can’t be sent',
    500,
    'Error sending confirmation mail',
    'unavailable',
    /Try again later/,
  ],
])('a refused sign-up asks for no code: %s', async (_, status, msg, code, words) => {
  for (const [email, path] of [
    [newcomer.email, 'signup'],
    [sam.email, 'recover'],
  ]) {
    scripted.cloud.fail(status, { code: status, msg }, { when: `${AUTH}/${path}` });
    expect(await signUpWithPassword({ ...newcomer, email: email ?? '' })).toEqual({
      ok: false,
      code,
      message: expect.stringMatching(words),
    });
    await rm(paths.signupAttemptsPath(), { force: true });
  }
});

test('an existing address gets the same answer as a new one, but a password reset', async () => {
  await follow();
  const taken = { ...newcomer, email: sam.email };
  expect(await signUpWithPassword(taken)).toEqual({ ok: true, requiresVerification: true });
  expect(await resendVerification(sam.email)).toEqual({ ok: true });
  expect(scripted.cloud.accounts.mails).toHaveLength(2);
  expect(await verifyEmailCode({ email: sam.email, code: codeFor(sam.email) })).toEqual({
    ok: true,
    recovery: true,
  });
  expect(await updatePassword(newcomer)).toEqual({ ok: true });
  expect(await updatePassword(newcomer)).toEqual({ ok: true });
  expect(await signInWithPassword(sam)).toMatchObject({ code: 'invalid_credentials' });
  expect(await signInWithPassword({ ...newcomer, email: sam.email })).toEqual({ ok: true });
});

test('the backend can delay sign-ups', async () => {
  const guard = { when: '/supabase/functions/v1/signup-guard' };
  scripted.cloud.fail(429, {}, { ...guard, retryAfter: 120 });
  expect(await signUpWithPassword({ ...newcomer, email: ana.email })).toEqual({
    ok: false,
    code: 'cooldown',
    message: 'Too many sign-ups right now. Please wait 120s and try again.',
    retryAfterMs: 120_000,
  });
});
