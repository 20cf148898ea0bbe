import { expect, onTestFinished, test, vi } from 'vitest';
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

test('a name that was changed without a connection is stored later', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  followAccountName();
  const names = '/supabase/rest/v1/profiles';
  account.cloud.refuse({ when: names });
  await updateConfig((config) => ({ ...config, preferred_name: 'Mia' }));
  const requests = () => account.cloud.requests.filter(({ path }) => path === names);
  await vi.waitFor(() => expect(requests()).toHaveLength(1));
  await vi.waitFor(async () => {
    await vi.advanceTimersByTimeAsync(60_000);
    expect(account.rows('profiles')).toMatchObject([{ preferred_name: 'Mia' }]);
  });
  const { name_changed_at } = await loadConfig();
  expect(account.rows('profiles')).toMatchObject([{ updated_at: name_changed_at }]);
});
