import { expect, test, vi } from 'vitest';
import type { LlmCapability } from '#shared/models';
import { useUiStore } from '../stores/uiStore';
import { wirePushes } from './pushes';

const page = vi.hoisted(() => ({ push: (_: LlmCapability) => {} }));
vi.mock('../link/kez', () => ({
  kez: {
    onStatus: () => {},
    getBotStatuses: async () => [],
    getLlmCapability: async () => ({ vision: 'yes', model: 'old', provider: 'ollama' }),
    onLlmCapability: (listener: typeof page.push) => {
      page.push = listener;
    },
  },
}));

test('an answer that a push has overtaken changes nothing', async () => {
  wirePushes();
  page.push({ vision: 'no', model: 'new', provider: 'ollama' });
  await new Promise((resolve) => setTimeout(resolve));
  expect(useUiStore.getState()).toMatchObject({ llmVision: 'no', llmModel: 'new' });
});
