import { safeStorage } from 'electron';
import { expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { setActiveScope } from '../profile/scope';
import { clearApiKey, hasApiKey, loadApiKey, saveApiKey } from './keys';

const SAM = '11111111-1111-4111-8111-111111111111';

freshUserData();

test('a key belongs to one profile, and is never replaced by nothing', async () => {
  await expect(loadApiKey()).rejects.toThrow(/^LOCAL_NO_API_KEY/);
  await clearApiKey();
  await saveApiKey('sk-1');
  const lost = vi.spyOn(safeStorage, 'isAsyncEncryptionAvailable').mockResolvedValue(false);
  await expect(saveApiKey('sk-2')).rejects.toThrow('KEYCHAIN_UNAVAILABLE');
  lost.mockRestore();
  expect(await loadApiKey()).toBe('sk-1');
  setActiveScope(SAM);
  expect(await hasApiKey()).toBe(false);
});

test('a key is freed of what was copied along with it', async () => {
  await saveApiKey('\ufeff sk-\n\u200b1\0\n');
  expect(await loadApiKey()).toBe('sk-1');
});
