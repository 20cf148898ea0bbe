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

test('keeps what the client stores, sealed, until nothing is left', async () => {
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

test('a locked keyring hides a session for now, and brings none back that was ended', async () => {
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
  ['what nobody can open', () => writeFile(paths.sessionPath(), 'damaged')],
  ['what holds no record', () => writeSecret(paths.sessionPath(), '[]')],
])('clears away %s', async (_, damage) => {
  vi.spyOn(logger, 'warn').mockReturnValue();
  await damage();
  expect(await sessionStore.getItem(SESSION_KEY)).toBeNull();
  expect(await fileExists()).toBe(false);
});
