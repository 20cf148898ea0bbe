import { expect, test, vi } from 'vitest';
import { testAccount } from '../companions/cloud/testAccount';
import { loadConfig, updateConfig } from '../config/store';
import { adoptAccountName, followAccountName } from './accountName';

const account = testAccount();
const [earlier, later] = ['2026-01-01T00:00:00.000Z', '2026-02-01T00:00:00.000Z'];

test.each([
  { now: 'one chosen on another computer', here: 'Old', known: 'Old', there: 'Mia', name: 'Mia' },
  { now: 'the account’s after an update', here: 'Old', known: '', there: 'Mia', name: 'Mia' },
  { now: 'one chosen without a connection', here: 'New', known: 'Old', there: 'Old', name: 'New' },
  { now: 'the first one', here: 'Mia', known: '', there: null, name: 'Mia' },
  {
    now: 'the later one of two that were chosen without a connection',
    here: 'New',
    at: later,
    known: 'Old',
    there: 'Mia',
    thereAt: earlier,
    name: 'New',
  },
  {
    now: 'one chosen on another computer after a change without a connection',
    here: 'New',
    at: earlier,
    known: 'Old',
    there: 'Mia',
    thereAt: later,
    name: 'Mia',
  },
])('the user’s name is $now', async ({ here, at, known, there, thereAt, name }) => {
  const { tables } = account.cloud.accounts.state;
  const row = { user_id: account.userId, preferred_name: there, updated_at: thereAt ?? earlier };
  tables.profiles = there ? [row] : [];
  await updateConfig((config) => ({
    ...config,
    preferred_name: here,
    account_name: known,
    name_changed_at: at ?? '',
  }));
  await adoptAccountName();
  expect(await loadConfig()).toMatchObject({ preferred_name: name, account_name: name });
  expect(account.rows('profiles')).toMatchObject([{ preferred_name: name }]);
});

test('a changed name is stored in the account with the time of the change', async () => {
  followAccountName();
  account.cloud.refuse({ when: '/supabase/rest/v1/profiles' });
  const before = new Date().toISOString();
  await updateConfig((config) => ({ ...config, preferred_name: 'Mia' }));
  await vi.waitFor(async () => expect((await loadConfig()).name_changed_at).not.toBe(''));
  const { name_changed_at } = await loadConfig();
  expect(name_changed_at >= before).toBe(true);
  await vi.waitFor(async () => {
    await adoptAccountName();
    expect(account.rows('profiles')).toMatchObject([{ updated_at: name_changed_at }]);
  });
});
