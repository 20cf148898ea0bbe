import { expect, test } from 'vitest';
import { testAccount } from '../companions/cloud/testAccount';
import { loadConfig, updateConfig } from '../config/store';
import { adoptAccountName } from './accountName';

const account = testAccount();

test.each([
  { now: 'one chosen on another computer', here: 'Old', known: 'Old', there: 'Mia', name: 'Mia' },
  { now: 'the account’s after an update', here: 'Old', known: '', there: 'Mia', name: 'Mia' },
  { now: 'one chosen without a connection', here: 'New', known: 'Old', there: 'Old', name: 'New' },
  { now: 'the first one', here: 'Mia', known: '', there: null, name: 'Mia' },
])('the user’s name is $now', async ({ here, known, there, name }) => {
  const { tables } = account.cloud.accounts.state;
  tables.profiles = there ? [{ user_id: account.userId, preferred_name: there }] : [];
  await updateConfig((config) => ({ ...config, preferred_name: here, account_name: known }));
  await adoptAccountName();
  expect(await loadConfig()).toMatchObject({ preferred_name: name, account_name: name });
  expect(account.rows('profiles')).toMatchObject([{ preferred_name: name }]);
});
