import { expect, test } from 'vitest';
import { testAccount } from '../companions/cloud/testAccount';
import { setActiveScope } from '../profile/scope';
import { readProfileSetupState } from './setupState';

const account = testAccount();

test('an account counts as new only if it certainly has no name', async () => {
  expect(await readProfileSetupState()).toEqual({ returning: false, preferredName: '' });

  const { tables } = account.cloud.accounts.state;
  tables.profiles = [{ user_id: account.userId, preferred_name: 'Mia' }];
  account.cloud.fail(500, { message: 'busy' }, { when: '/supabase/rest' });
  await expect(readProfileSetupState()).rejects.toThrow("can't be read");
  expect(await readProfileSetupState()).toEqual({ returning: true, preferredName: 'Mia' });

  // After a sign-out, the user's name is still known.
  setActiveScope();
  expect(await readProfileSetupState()).toEqual({ returning: false, preferredName: 'Mia' });
});
