import { expect, test, vi } from 'vitest';
import type { VisionFlag } from '#shared/models';
import { updateConfig } from '../config/store';
import { ollamaModelVision } from '../models/ollamaServer';
import { freshUserData } from '../profile/freshUserData';
import { pushToAll } from '../windows/push';
import { pushLlmCapability } from './capability';

vi.mock('../windows/push');
vi.mock('../models/ollamaServer');
freshUserData();

test('a late answer about a model that is no longer used isn’t pushed to windows', async () => {
  let answer = (_vision: VisionFlag) => {};
  vi.mocked(ollamaModelVision).mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  await updateConfig((config) => ({ ...config, provider: 'ollama' }));
  const slow = pushLlmCapability();
  await vi.waitFor(() => expect(ollamaModelVision).toHaveBeenCalled());
  await updateConfig((config) => ({ ...config, provider: 'anthropic' }));
  await pushLlmCapability();
  answer('no');
  await slow;
  expect(vi.mocked(pushToAll).mock.calls).toEqual([
    ['llm:capability', { vision: 'yes', model: null, provider: 'anthropic' }],
  ]);
});
