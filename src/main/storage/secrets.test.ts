import { readFile, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { safeStorage } from 'electron';
import { expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { deleteSecret, readSecret, writeSecret } from './secrets';

freshUserData();

test('a secret is encrypted, readable only by its owner, and never taken for missing', async () => {
  const path = join(userDataRoot(), 'profiles', 'key.bin');
  expect(await readSecret(path)).toBeUndefined();
  await writeSecret(path, 'sésame');
  expect(await readSecret(path)).toBe('sésame');
  expect(await readFile(path, 'latin1')).not.toMatch(/s.{1,2}same/);
  if (process.platform !== 'win32') expect((await stat(path)).mode & 0o777).toBe(0o600);

  const available = vi.spyOn(safeStorage, 'isAsyncEncryptionAvailable').mockResolvedValue(false);
  await expect(readSecret(path)).rejects.toThrow('KEYCHAIN_UNAVAILABLE');
  await expect(writeSecret(path, 'other')).rejects.toThrow('KEYCHAIN_UNAVAILABLE');
  available.mockRestore();
  expect(await readSecret(path)).toBe('sésame');

  await writeFile(path, 'damaged');
  await expect(readSecret(path)).rejects.toThrow('decrypt');
  await deleteSecret(path);
  await deleteSecret(path);
  expect(await readSecret(path)).toBeUndefined();
});
