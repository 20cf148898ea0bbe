import { rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { ana, arrival, sam, signIn, withAccounts } from './people';

test('a session survives an expired token, but not a sign-out on another computer', async () => {
  const kez = await startKez({ prepare: withAccounts });
  const { accounts, requests } = kez.cloud;
  accounts.expiresIn = 1;
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  await kez.quit();
  accounts.expiresIn = 3600;
  requests.length = 0;
  await kez.start();
  // Wait until it has checked its session, with a new token.
  const isChecked = () => requests.some(({ path }) => path === '/supabase/auth/v1/user');
  await expect.poll(isChecked).toBe(true);
  expect(requests.map(({ query }) => query.grant_type)).toContain('refresh_token');
  await arrival(kez, sam.email);

  await kez.quit();
  accounts.state.sessions = [];
  await kez.start();
  await arrival(kez, null);
  await kez.page.getByText(/^You've been signed out/).waitFor();
  await kez.page.getByLabel('Password').fill(sam.password);
  await kez.page.keyboard.press('Enter');
  await arrival(kez, sam.email);
});

test('a session survives a locked keyring, unless the user signs out', async () => {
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
