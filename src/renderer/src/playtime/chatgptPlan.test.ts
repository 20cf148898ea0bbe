// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import type { ChatgptStatus } from '#shared/chatgpt';
import { UserConfigSchema } from '#shared/config';
import { testKez } from '../link/testKez';
import { adoptPreferences } from '../stores/preferences';
import { useUiStore } from '../stores/uiStore';
import { planChatgptPlanAction, runChatgptPlan } from './chatgptPlan';

vi.mock('../link/kez', () => import('../link/testKez'));

const statusWith = (account: object | null, more: Partial<ChatgptStatus> = {}) =>
  ({
    accounts: account ? [{ id: 'a', signedIn: true, planEnabled: true, ...account }] : [],
    activeId: account && 'a',
    ...more,
  }) as ChatgptStatus;
const ready = statusWith({});

test.each([
  ['a sign-in in progress', statusWith(null, { signingIn: true }), 'kez', 'show'],
  ['a plan in use', ready, 'chatgpt', 'show'],
  ['a plan that isn’t in use', ready, 'kez', 'switch'],
  [
    'an account whose plan Kez may not use',
    statusWith({ planEnabled: false }),
    'kez',
    { signIn: { accountId: 'a', enablePlan: true } },
  ],
  ['no account', statusWith(null), 'chatgpt', {}],
  ['another account, signed out', statusWith({ signedIn: false }), 'mykeys', {}],
  [
    'the account in use, signed out',
    statusWith({ signedIn: false }),
    'chatgpt',
    { signIn: { accountId: 'a' } },
  ],
] as const)(
  'with %s, the announcement of ChatGPT plans leads to the missing step',
  (_, status, setup, next) => {
    expect(planChatgptPlanAction(status, setup)).toEqual(next);
  },
);

test('after signing in for a ChatGPT plan, the user is asked whether to use it', async () => {
  adoptPreferences(UserConfigSchema.parse({ ai_backend_kind: 'cloud-proxy' }));
  testKez({
    chatgptStatus: async () => statusWith(null),
    chatgptSignIn: async () => ({ ok: true, planEnabled: true, status: ready }),
  });
  await runChatgptPlan();
  expect(useUiStore.getState().view).toEqual({
    kind: 'credits',
    tab: 'chatgpt',
    useChatgptPlan: true,
  });
});
