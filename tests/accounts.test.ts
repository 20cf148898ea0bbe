import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, beforeAll, expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';
import { ana, arrival, sam, signIn, withAccounts } from './people';

const robin = { email: 'robin@example.com', password: 'correct horse' };

let kez: Program;
beforeAll(async () => {
  kez = await startKez({ prepare: withAccounts });
});
afterEach(async () => {
  await kez.page.evaluate(() => window.kez.signOut());
  await arrival(kez, null);
});

test('a user signs up with a mailed code, and is still signed in after a restart', async () => {
  const birth = { dobYear: 1990, dobMonth: 2, dobDay: 3 };
  const signedUp = await kez.page.evaluate((args) => window.kez.signUpPassword(args), {
    ...robin,
    ...birth,
  });
  expect(signedUp).toEqual({ ok: true, requiresVerification: true });
  const enter = (code: string) =>
    kez.page.evaluate((args) => window.kez.verifyEmailCode(args), { email: robin.email, code });
  expect(await enter('000000')).toMatchObject({ ok: false, code: 'invalid_code' });
  const { code = '' } = kez.cloud.accounts.mails.at(-1) ?? {};
  expect(await enter(`${code.slice(0, 3)} ${code.slice(3)}`)).toEqual({
    ok: true,
    recovery: false,
  });
  await arrival(kez, robin.email);
  expect(await kez.page.evaluate(() => window.kez.tosStatus())).toMatchObject({ accepted: true });

  await kez.restart();
  await arrival(kez, robin.email);

  const session = kez.cloud.accounts.state.sessions.at(-1);
  const file = await readFile(join(kez.userData, 'session.bin'), 'latin1');
  for (const secret of [session?.accessToken, session?.refreshToken, robin.password]) {
    expect(kez.log + file).not.toContain(secret);
  }
});

test('each account has its own profile', async () => {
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
  expect(await signIn(kez, ana)).toEqual({ ok: true });
  await arrival(kez, ana.email);
  // The program says so if it has waited for the service in vain.
  expect(kez.log).not.toContain('still in flight');
  expect(await name()).toBe('');
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  expect(await name()).toBe('Sam');
});

test('a mailed code asks once for a new password', async () => {
  const { email } = sam;
  await kez.page.evaluate((email) => window.kez.sendPasswordReset({ email }), email);
  const { code = '' } = kez.cloud.accounts.mails.at(-1) ?? {};
  const requestCount = await kez.page.evaluate(
    async (args) => {
      let times = 0;
      window.kez.onPasswordRecovery(() => times++);
      await window.kez.verifyEmailCode(args);
      await window.kez.updatePassword({ password: 'a new one' });
      return times;
    },
    { email, code },
  );
  expect(requestCount).toBe(1);
  await kez.page.evaluate(() => window.kez.signOut());
  expect(await signIn(kez, sam)).toMatchObject({ code: 'invalid_credentials' });
  expect(await signIn(kez, { email, password: 'a new one' })).toEqual({ ok: true });
});
