import { readFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { testAccount } from '../companions/cloud/testAccount';
import { paths } from '../profile/paths';
import { SCOPE_LOCAL, setActiveScope } from '../profile/scope';
import { applyUserProfilePicture, getUserProfile, removeUserProfilePicture } from './userProfile';

const account = testAccount();

/** The beginning of an image, and zeros up to its size. */
function image(beginning: string, size = 1000): Buffer {
  const bytes = Buffer.alloc(size);
  bytes.write(beginning, 'latin1');
  return bytes;
}

test('the picture belongs to the profile, the handle to the account', async () => {
  const { tables } = account.cloud.accounts.state;
  tables.profiles = [{ user_id: account.userId, handle: 'mia' }];
  const jpeg = image('\xff\xd8\xff', 400_000);
  expect(await applyUserProfilePicture(jpeg)).toBe('_user.png');
  expect((await readFile(paths.portraitPath('_user'))).equals(jpeg)).toBe(true);
  expect(await getUserProfile()).toEqual({
    ...{ profilePicture: '_user.png', preferredName: '', handle: 'mia' },
  });
  setActiveScope(SCOPE_LOCAL);
  expect(await getUserProfile()).toMatchObject({ profilePicture: null });
  setActiveScope(account.userId);
  await removeUserProfilePicture();
  await removeUserProfilePicture();
  expect(await getUserProfile()).toMatchObject({ profilePicture: null });
});

test.each([
  [image('\x89PNG', 512_001), 'PORTRAIT_TOO_LARGE: 512001 > 512000'],
  [image('\x89PNG', 23), 'PORTRAIT_TOO_SHORT'],
  [image('GIF89a'), 'PORTRAIT_BAD_MAGIC: must be PNG, JPEG, or WebP'],
  [
    image('\x89PNG\r\n\x1a\n\0\0\0\x0dIHDR\0\0\x08\0\0\0\x08\0'),
    'PORTRAIT_TOO_LARGE_DIM: 2048x2048 > 1024',
  ],
])('a picture that nobody could show is refused', async (bytes, message) => {
  await expect(applyUserProfilePicture(bytes)).rejects.toThrow(message);
  expect(await getUserProfile()).toMatchObject({ profilePicture: null });
});
