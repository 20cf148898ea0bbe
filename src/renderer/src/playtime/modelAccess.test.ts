// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChatgptStatus } from '#shared/chatgpt';
import { type UserConfig, UserConfigSchema } from '#shared/config';
import { testKez } from '../link/testKez';
import { adoptPreferences } from '../stores/preferences';
import { chatgptPlanIntentStep, switchModelAccess } from './modelAccess';

vi.mock('../link/kez', () => import('../link/testKez'));

let config: UserConfig;
const main = testKez({
  getConfig: async () => ({ ...config, read_in: 'local' }),
  saveConfig: async (next) => {
    config = { ...config, ...next };
  },
  proxyConfigure: async () => ({ ok: true }),
});

const use = (settings: Partial<UserConfig>) => {
  config = { ...UserConfigSchema.parse({}), ...settings };
  adoptPreferences(config);
};

beforeEach(() => void vi.clearAllMocks());

test('switching the access to models changes the provider only if necessary', async () => {
  use({ provider: 'openai', ai_backend_kind: 'cloud-proxy' });
  await switchModelAccess('mykeys');
  expect(config.provider).toBe('openai');
  expect(main.proxyConfigure).toHaveBeenLastCalledWith('local');

  use({ provider: 'openai' });
  await switchModelAccess('chatgpt');
  expect(config.provider).toBe('chatgpt');
  await switchModelAccess('mykeys');
  expect(config.provider).toBe('anthropic');
  expect(main.proxyConfigure).toHaveBeenCalledOnce();
  await switchModelAccess('kez');
  expect(main.proxyConfigure).toHaveBeenLastCalledWith('cloud-proxy');
});

test('if a provider can’t be saved, the companions keep their current one', async () => {
  use({ provider: 'openai', ai_backend_kind: 'cloud-proxy' });
  main.saveConfig.mockRejectedValueOnce(new Error('disk full'));
  await expect(switchModelAccess('chatgpt')).rejects.toThrow();
  expect(main.proxyConfigure).not.toHaveBeenCalled();
});

test('a ChatGPT plan is offered once its account is known, unless it is already in use', () => {
  const account = { id: 'a', email: null, label: 'a', signedIn: true, planEnabled: true };
  const ready = { accounts: [account], activeId: 'a' } as Partial<ChatgptStatus> as ChatgptStatus;
  expect(chatgptPlanIntentStep(null, 'kez')).toBe('wait');
  expect(chatgptPlanIntentStep(ready, 'kez')).toBe('confirm');
  expect(chatgptPlanIntentStep(ready, 'chatgpt')).toBe('drop');
  expect(chatgptPlanIntentStep({ ...ready, activeId: null }, 'kez')).toBe('drop');
});
