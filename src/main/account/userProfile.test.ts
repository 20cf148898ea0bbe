import { expect, test } from 'vitest';
import { testAccount } from '../companions/cloud/testAccount';
import { SCOPE_LOCAL, setActiveScope } from '../profile/scope';
import { profilePicture } from './userPictures';
import { getUserProfile } from './userProfile';

const account = testAccount();

test('the picture belongs to the profile, the handle to the account', async () => {
  const { tables } = account.cloud.accounts.state;
  tables.profiles = [{ user_id: account.userId, handle: 'mia' }];
  await profilePicture.apply(Buffer.from('RIFF....WEBP............'));
  expect(await getUserProfile()).toEqual({
    profilePicture: '_user.png',
    preferredName: '',
    handle: 'mia',
  });
  setActiveScope(SCOPE_LOCAL);
  expect(await getUserProfile()).toMatchObject({ profilePicture: null });
  setActiveScope(account.userId);
  await profilePicture.remove();
  expect(await getUserProfile()).toMatchObject({ profilePicture: null });
});
