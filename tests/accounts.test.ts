import { readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { Cloud } from '../dev/cloud/server';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

const sam = { email: 'sam@example.com', password: 'correct horse' };
const ana = { email: 'ana@example.com', password: 'battery staple' };

const snapshot = (kez: Program) => kez.page.evaluate(() => window.kez.authSnapshot());
const signIn = (kez: Program, who: typeof sam) =>
  kez.page.evaluate((who) => window.kez.signInPassword(who), who);

/** Waits until this account's profile is open; null for nobody's. */
async function arrival(kez: Program, email: string | null): Promise<void> {
  const state = email ? { kind: 'signed_in', user: { email } } : { kind: 'local' };
  await expect.poll(() => snapshot(kez)).toMatchObject({ state, scopeReady: true });
}

test('somebody signs up with a mailed code, and is still there after a restart', async () => {
  const kez = await startKez();
  const birth = { dobYear: 1990, dobMonth: 2, dobDay: 3 };
  const signedUp = await kez.page.evaluate((args) => window.kez.signUpPassword(args), {
    ...sam,
    ...birth,
  });
  expect(signedUp).toEqual({ ok: true, requiresVerification: true });
  const enter = (code: string) =>
    kez.page.evaluate((args) => window.kez.verifyEmailCode(args), { email: sam.email, code });
  expect(await enter('000000')).toMatchObject({ ok: false, code: 'invalid_code' });
  const { code = '' } = kez.cloud.accounts.mails.at(-1) ?? {};
  expect(await enter(`${code.slice(0, 3)} ${code.slice(3)}`)).toEqual({
    ok: true,
    recovery: false,
  });
  await arrival(kez, sam.email);
  expect(await kez.page.evaluate(() => window.kez.tosStatus())).toMatchObject({ accepted: true });

  await kez.restart();
  expect(await snapshot(kez)).toMatchObject({ loaded: true, scopeReady: true });
  await arrival(kez, sam.email);

  const session = kez.cloud.accounts.state.sessions.at(-1);
  const file = await readFile(join(kez.userData, 'session.bin'), 'latin1');
  for (const secret of [session?.accessToken, session?.refreshToken, sam.password]) {
    expect(kez.log + file).not.toContain(secret);
  }
});

const withAccounts = (_userData: string, { accounts }: Cloud) => {
  for (const { email, password } of [sam, ana]) accounts.add(email, password);
};

test('accounts follow one another, each on its own profile', async () => {
  const kez = await startKez({ prepare: withAccounts });
  const name = (preferred_name?: string) =>
    kez.page.evaluate(async (preferred_name) => {
      const config = await window.kez.getConfig();
      if (preferred_name) await window.kez.saveConfig({ ...config, preferred_name });
      return config.preferred_name;
    }, preferred_name);

  expect(await signIn(kez, { ...sam, password: 'wrong' })).toMatchObject({
    code: 'invalid_credentials',
  });
  expect(await signIn(kez, sam)).toEqual({ ok: true });
  await arrival(kez, sam.email);
  await name('Sam');

  await kez.page.evaluate(() => window.kez.signOut());
  await arrival(kez, null);
  expect(await name()).toBe('');
  const began = performance.now();
  expect(await signIn(kez, ana)).toEqual({ ok: true });
  await arrival(kez, ana.email);
  // Less than half a second on a machine with nothing else to do.
  expect(performance.now() - began).toBeLessThan(2000);
  expect(await name()).toBe('');
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  expect(await name()).toBe('Sam');
});

test('a mailed code asks for a new password, once', async () => {
  const kez = await startKez({ prepare: withAccounts });
  const { email } = sam;
  await kez.page.evaluate((email) => window.kez.sendPasswordReset({ email }), email);
  const { code = '' } = kez.cloud.accounts.mails.at(-1) ?? {};
  const asked = await kez.page.evaluate(
    async (args) => {
      let times = 0;
      window.kez.onPasswordRecovery(() => times++);
      await window.kez.verifyEmailCode(args);
      await window.kez.updatePassword({ password: 'a new one' });
      return times;
    },
    { email, code },
  );
  expect(asked).toBe(1);
  await kez.page.evaluate(() => window.kez.signOut());
  expect(await signIn(kez, sam)).toMatchObject({ code: 'invalid_credentials' });
  expect(await signIn(kez, { email, password: 'a new one' })).toEqual({ ok: true });
});

test('a session outlives its token, but not its end elsewhere', async () => {
  const kez = await startKez({ prepare: withAccounts });
  const { accounts, requests } = kez.cloud;
  accounts.expiresIn = 1;
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  await kez.quit();
  accounts.expiresIn = 3600;
  requests.length = 0;
  await kez.start();
  // It has asked whether its session still holds, with a new token.
  const isChecked = () => requests.some(({ path }) => path === '/supabase/auth/v1/user');
  await expect.poll(isChecked).toBe(true);
  expect(requests.map(({ query }) => query.grant_type)).toContain('refresh_token');
  await arrival(kez, sam.email);

  await kez.quit();
  accounts.state.sessions = [];
  await kez.start();
  await arrival(kez, null);
});

test('a locked keyring keeps a session for later, and brings no ended one back', async () => {
  const kez = await startKez({ prepare: withAccounts, variant: 'lockedKeyring' });
  const lock = join(kez.userData, '../../locked');
  await signIn(kez, sam);
  await arrival(kez, sam.email);

  await kez.quit();
  await writeFile(lock, '');
  await kez.start();
  await arrival(kez, null);
  expect(await signIn(kez, ana)).toMatchObject({ ok: false, code: 'keychain_unavailable' });
  await kez.quit();
  await rm(lock);
  await kez.start();
  await arrival(kez, sam.email);

  await writeFile(lock, '');
  await kez.page.evaluate(() => window.kez.signOut());
  await arrival(kez, null);
  await kez.quit();
  await rm(lock);
  await kez.start();
  await arrival(kez, null);
});
