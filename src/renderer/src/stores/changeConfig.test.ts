import { expect, test, vi } from 'vitest';
import { type UserConfig, UserConfigSchema } from '#shared/config';
import { testKez } from '../link/testKez';
import { changeConfig } from './changeConfig';

vi.mock('../link/kez', () => import('../link/testKez'));

let stored = { ...UserConfigSchema.parse({}), read_in: 'local' };
const kez = testKez({
  getConfig: async () => stored,
  saveConfig: async (change) => {
    if (change.theme_mode === 'mint') throw new Error('LOCKED');
    stored = { ...stored, ...change };
  },
});

test('simultaneous changes don’t overwrite each other, even if one fails', async () => {
  const changes = [
    changeConfig({ chat_panel_hidden: true }),
    changeConfig({ theme_mode: 'mint' }),
    changeConfig({ has_been_welcomed: true }),
  ];
  await expect(Promise.allSettled(changes)).resolves.toMatchObject([
    { status: 'fulfilled' },
    { reason: new Error('LOCKED') },
    { status: 'fulfilled' },
  ]);
  expect(stored).toMatchObject<Partial<UserConfig>>({
    chat_panel_hidden: true,
    theme_mode: 'system',
    has_been_welcomed: true,
  });
});

test('a change that was meant for one profile does not land in the next', async () => {
  const change = changeConfig({ dev_console_visible: true });
  kez.push('onScopeChanged', { scope: 'b', reason: 'sign-in' });
  await expect(change).rejects.toThrow('ACCOUNT_SWITCHING');
  expect(stored.dev_console_visible).toBe(false);
});
