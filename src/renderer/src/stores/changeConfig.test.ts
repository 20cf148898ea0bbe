import { expect, test, vi } from 'vitest';
import { changeConfig } from './changeConfig';

const stored = vi.hoisted(() => ({ config: {} }));
vi.mock('../link/kez', () => ({
  kez: {
    getConfig: async () => stored.config,
    saveConfig: async (config: { theme_mode?: string }) => {
      if (config.theme_mode === 'mint') throw new Error('LOCKED');
      stored.config = config;
    },
  },
}));

test('close changes keep each other, also past one that fails', async () => {
  const changes = [
    changeConfig(() => ({ chat_panel_hidden: true })),
    changeConfig(() => ({ theme_mode: 'mint' })),
    changeConfig(() => ({ has_been_welcomed: true })),
  ];
  await expect(Promise.allSettled(changes)).resolves.toMatchObject([
    { status: 'fulfilled' },
    { reason: new Error('LOCKED') },
    { status: 'fulfilled' },
  ]);
  expect(stored.config).toEqual({ chat_panel_hidden: true, has_been_welcomed: true });
});
