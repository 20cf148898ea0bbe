import { access, readFile, writeFile } from 'node:fs/promises';
import { safeStorage } from 'electron';
import { afterEach, expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { logger } from '../service/log';
import { writeSecret } from '../storage/secrets';
import { SESSION_KEY, sessionStore } from './sessionStore';

freshUserData();
afterEach(() => void vi.restoreAllMocks());

const lockKeyring = () =>
  vi.spyOn(safeStorage, 'isAsyncEncryptionAvailable').mockResolvedValue(false);
const fileExists = () =>
  access(paths.sessionPath()).then(
    () => true,
    () => false,
  );

test('entries are stored encrypted, and the file is deleted after the last one', async () => {
  await Promise.all([
    sessionStore.setItem(SESSION_KEY, 'a token'),
    sessionStore.setItem('verifier', 'v'),
  ]);
  expect(await sessionStore.getItem(SESSION_KEY)).toBe('a token');
  expect(await sessionStore.getItem('toString')).toBeNull();
  expect(await readFile(paths.sessionPath(), 'latin1')).not.toContain('token');
  await sessionStore.removeItem('verifier');
  await sessionStore.removeItem('unknown');
  expect(await fileExists()).toBe(true);
  await sessionStore.removeItem(SESSION_KEY);
  expect(await fileExists()).toBe(false);
});

test('a locked keyring hides a session temporarily, but a sign-out is final', async () => {
  vi.spyOn(logger, 'warn').mockReturnValue();
  await writeSecret(paths.sessionPath(), JSON.stringify({ [SESSION_KEY]: 'a token' }));
  const keyring = lockKeyring();
  expect(await sessionStore.getItem(SESSION_KEY)).toBeNull();
  await expect(sessionStore.setItem(SESSION_KEY, 'new')).rejects.toThrow('SESSION_UNAVAILABLE');
  await sessionStore.removeItem('verifier');
  keyring.mockRestore();
  expect(await sessionStore.getItem(SESSION_KEY)).toBe('a token');

  await sessionStore.setItem('verifier', 'v');
  lockKeyring();
  await sessionStore.removeItem(SESSION_KEY);
  expect(await fileExists()).toBe(false);
  expect(await sessionStore.getItem(SESSION_KEY)).toBeNull();
});

test.each([
  ['a file that can’t be decrypted', () => writeFile(paths.sessionPath(), 'damaged')],
  ['a file without an object', () => writeSecret(paths.sessionPath(), '[]')],
])('deletes %s', async (_, damage) => {
  vi.spyOn(logger, 'warn').mockReturnValue();
  await damage();
  expect(await sessionStore.getItem(SESSION_KEY)).toBeNull();
  expect(await fileExists()).toBe(false);
});
