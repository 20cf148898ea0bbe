// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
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

test('a profile that takes long to open gives way to the next', async () => {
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

test.each([
  { reason: 'sign-out', from: 'settings', to: 'onboard' },
  { reason: 'sign-in', from: 'settings', to: 'home' },
  // That screen has something to ask before it leads on.
  { reason: 'sign-in', from: 'onboard', to: 'onboard' },
] as const)('a $reason on the screen "$from" leads to "$to"', async ({ reason, from, to }) => {
  testKez({ getConfig: async () => profileOf('Ann', 'b') });
  useUiStore.getState().navigate({ kind: from });
  await openProfile({ scope: 'b', reason });
  expect(useUiStore.getState().view.kind).toBe(to);
});
