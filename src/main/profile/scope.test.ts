import { join } from 'node:path';
import { expect, test } from 'vitest';
import { freshUserData } from './freshUserData';
import { paths } from './paths';
import { getActiveScope, profileRootFor, setActiveScope, userDataRoot } from './scope';

const account = '0F8FAD5B-D9CB-469F-A165-70867728950E';

freshUserData();

test('paths of a profile depend on the active account, those of the device don’t', () => {
  const packs = paths.kezlinkPacksDir();
  expect(paths.configPath()).toBe(join(userDataRoot(), 'profiles', 'local', 'config.json'));

  setActiveScope(account);
  const profile = join(userDataRoot(), 'profiles', account.toLowerCase());
  expect(getActiveScope()).toBe(account.toLowerCase());
  expect(paths.characterPath('x')).toBe(join(profile, 'characters', 'x.json'));
  expect(paths.kezlinkRoomPath('x')).toBe(join(profile, 'kezlink', 'rooms', 'x.json'));
  expect(profileRootFor(account)).toBe(profile);
  expect(paths.kezlinkPacksDir()).toBe(packs);

  setActiveScope(null);
  expect(getActiveScope()).toBe('local');
});

test.each(['LOCAL', ' local', '', '..', `${account} `, `${account}\n`])(
  'refuses %j as a profile',
  (scope) => {
    setActiveScope(account);
    expect(() => setActiveScope(scope)).toThrow('Invalid profile scope id');
    expect(() => profileRootFor(scope)).toThrow('Invalid profile scope id');
    expect(getActiveScope()).toBe(account.toLowerCase());
  },
);
