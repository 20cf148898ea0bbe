// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { type UserConfig, UserConfigSchema } from '#shared/config';
import { testKez } from '../link/testKez';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';
import { followProfile, openProfile } from './openProfile';

vi.mock('../link/kez', () => import('../link/testKez'));
const profileOf = (preferred_name: string, read_in: string) => ({
  ...UserConfigSchema.parse({ preferred_name, has_been_welcomed: true }),
  read_in,
});

test('a profile that loads slowly doesn’t replace the one opened after it', async () => {
  let answer = (_: UserConfig & { read_in: string }) => {};
  const slow = new Promise<Parameters<typeof answer>[0]>((resolve) => {
    answer = resolve;
  });
  const kez = testKez({ getConfig: () => slow });
  followProfile();
  void openProfile();
  kez.getConfig.mockResolvedValue(profileOf('Ann', 'a'));
  kez.push('onScopeChanged', { scope: 'a', reason: 'sign-in' });
  await vi.waitFor(() => expect(useUiStore.getState().view.kind).toBe('home'));
  answer(profileOf('Nobody', 'local'));
  await new Promise((resolve) => setTimeout(resolve));
  expect(useDataStore.getState()).toMatchObject({ scope: 'a', userName: 'Ann' });
});

test('signing out during a sign-in leaves the user on the sign-in screen', async () => {
  let answer = (_: { returning: boolean; preferredName: string }) => {};
  const kez = testKez({
    getConfig: async () => profileOf('', 'a'),
    configProfileState: () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  });
  useUiStore.getState().navigate({ kind: 'settings' });
  kez.push('onScopeChanged', { scope: 'a', reason: 'sign-in', restored: true });
  await vi.waitFor(() => expect(kez.configProfileState).toHaveBeenCalled());
  kez.push('onScopeChanged', { scope: 'local', reason: 'sign-out' });
  const signIn = { kind: 'onboard', signin: true };
  await vi.waitFor(() => expect(useUiStore.getState().view).toEqual(signIn));
  answer({ returning: true, preferredName: 'Ann' });
  await new Promise((resolve) => setTimeout(resolve, 10));
  expect(useUiStore.getState().view).toEqual(signIn);
});

test.each([
  { reason: 'sign-out', from: 'settings', to: 'onboard' },
  { reason: 'sign-in', from: 'settings', to: 'home' },
  // The first run still has questions before it continues.
  { reason: 'sign-in', from: 'onboard', to: 'onboard' },
] as const)('a $reason on the screen "$from" leads to "$to"', async ({ reason, from, to }) => {
  testKez({ getConfig: async () => profileOf('Ann', 'b') });
  useUiStore.getState().navigate({ kind: from });
  await openProfile({ scope: 'b', reason });
  expect(useUiStore.getState().view.kind).toBe(to);
});

const failure = () => Promise.reject(new Error('the account has no answer'));
test.each([
  { who: 'a new user', name: '', scope: 'local', returning: false, to: { kind: 'onboard' } },
  {
    who: 'a returning user without an account',
    name: 'Ann',
    scope: 'local',
    returning: true,
    to: { kind: 'onboard', signin: true },
  },
  {
    who: 'a user who has signed out',
    name: '',
    scope: 'local',
    returning: false,
    preferredName: 'Ann',
    to: { kind: 'onboard', signin: true },
  },
  { who: 'a known account', name: 'Ann', scope: 'a', returning: true, to: { kind: 'home' } },
  { who: 'a new account', name: '', scope: 'a', returning: false, to: { kind: 'onboard' } },
  // Asking for a name would replace the existing one.
  { who: 'an account that can’t be looked up', name: '', scope: 'a', to: { kind: 'home' } },
])(
  'at start, $who sees the screen "$to.kind"',
  async ({ name, scope, returning, preferredName = name, to }) => {
    testKez({
      getConfig: async () => profileOf(name, scope),
      configProfileState: async () =>
        returning === undefined ? failure() : { returning, preferredName },
    });
    useUiStore.getState().navigate({ kind: 'loading' });
    await openProfile();
    expect(useUiStore.getState().view).toEqual(to);
  },
);

test('after a restart for a permission, the call opens again if the companion still exists', async () => {
  const characterId = 'juk';
  const kez = testKez({
    getConfig: async () => profileOf('Ann', 'a'),
    configProfileState: async () => ({ returning: true, preferredName: 'Ann' }),
    getCharacter: async (id) => (id === characterId ? ({ id } as Character) : null),
  });
  kez.permissionsTakeResume.mockResolvedValueOnce({ kind: 'call', characterId: 'gone' });
  await openProfile();
  expect(useUiStore.getState().view).toEqual({ kind: 'home' });
  kez.permissionsTakeResume.mockResolvedValueOnce({ kind: 'call', characterId });
  await openProfile();
  expect(useUiStore.getState().view).toEqual({ kind: 'voice-call', characterId });
});
