import { safeStorage } from 'electron';
import { expect, test, vi } from 'vitest';
import type { ProviderKind } from '#shared/models';
import { updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { setActiveScope } from '../profile/scope';
import { deleteSecret } from '../storage/secrets';
import { clearApiKey, clearApiKeyWithProvider, hasApiKey, loadApiKey, saveApiKey } from './keys';

const SAM = '11111111-1111-4111-8111-111111111111';

vi.mock('../storage/secrets', { spy: true });
freshUserData();

test('a key belongs to one profile, and a failed save keeps the old one', async () => {
  await expect(loadApiKey('anthropic')).rejects.toThrow(/^LOCAL_NO_API_KEY/);
  await clearApiKey();
  await saveApiKey('sk-1');
  const lost = vi.spyOn(safeStorage, 'isAsyncEncryptionAvailable').mockResolvedValue(false);
  await expect(saveApiKey('sk-2')).rejects.toThrow('KEYCHAIN_UNAVAILABLE');
  lost.mockRestore();
  expect(await loadApiKey('anthropic')).toBe('sk-1');
  setActiveScope(SAM);
  expect(await hasApiKey()).toBe(false);
});

test('invisible characters are removed from a pasted key', async () => {
  await saveApiKey('\ufeff sk-\n\u200b1\0\n');
  expect(await loadApiKey('anthropic')).toBe('sk-1');
});

test('a key is deleted with its provider, and never sent to another', async () => {
  const stop = clearApiKeyWithProvider();
  const choose = (provider: ProviderKind) => updateConfig((config) => ({ ...config, provider }));
  await saveApiKey('sk-1');
  await expect(loadApiKey('openai')).rejects.toThrow(/^LOCAL_NO_API_KEY/);
  await choose('openai');
  expect(await hasApiKey()).toBe(false);
  await saveApiKey('sk-2');
  expect(await loadApiKey('openai')).toBe('sk-2');

  vi.mocked(deleteSecret).mockRejectedValueOnce(new Error('the disk is read-only'));
  await choose('anthropic');
  await expect(loadApiKey('anthropic')).rejects.toThrow(/^LOCAL_NO_API_KEY/);
  stop();
  // The old key isn't used either if it can't be deleted.
  await choose('grok');
  expect(await hasApiKey()).toBe(false);
  await expect(loadApiKey('grok')).rejects.toThrow(/^LOCAL_NO_API_KEY/);
});
