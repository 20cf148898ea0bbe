import { mkdir, readFile, rm } from 'node:fs/promises';
import { dirname } from 'node:path';
import { safeStorage } from 'electron';
import { CodedError, codeOf } from '#shared/codedError';
import { logger } from '../service/log';
import { writeFileDurable } from './durable';
import { withFileLock } from './fileLock';

const OWNER_ONLY = 0o600;

/** What the system's secret store says when it can't be asked just now. */
const OUT_OF_REACH =
  /keychain|denied|not available|unavailable|user canceled|interaction is not allowed/i;

/**
 * The text that `writeSecret` put there, or undefined when there is none. Rejects when there is one
 * that can't be read: with SECRET_DAMAGED if it never will be, and with KEYCHAIN_UNAVAILABLE while
 * the system's secret store is out of reach.
 */
export const readSecret = (path: string): Promise<string | undefined> =>
  withFileLock(path, async () => {
    const sealed = await readFile(path).catch((error: unknown) => {
      if (codeOf(error) === 'ENOENT') return undefined;
      throw error;
    });
    if (!sealed?.length) return undefined;
    await requireKeychain();
    const { result, shouldReEncrypt } = await safeStorage
      .decryptStringAsync(sealed)
      .catch((error: Error) => {
        const code = OUT_OF_REACH.test(error.message) ? 'KEYCHAIN_UNAVAILABLE' : 'SECRET_DAMAGED';
        throw new CodedError(code, error.message);
      });
    if (shouldReEncrypt) {
      await seal(path, result).catch((error: Error) =>
        logger.warn(`a secret keeps its old key: ${error.message}`),
      );
    }
    return result;
  });

/** Replaces the file by one that only this user of this system can read. */
export const writeSecret = (path: string, value: string): Promise<void> =>
  withFileLock(path, async () => {
    await requireKeychain();
    await seal(path, value);
  });

export const deleteSecret = (path: string): Promise<void> =>
  withFileLock(path, () => rm(path, { force: true }));

async function seal(path: string, value: string): Promise<void> {
  const sealed = await safeStorage.encryptStringAsync(value);
  await mkdir(dirname(path), { recursive: true });
  await writeFileDurable(path, sealed, OWNER_ONLY);
}

async function requireKeychain(): Promise<void> {
  // Linux without a keyring refuses every secret unless a built-in key will do. The window warns.
  safeStorage.setUsePlainTextEncryption(true);
  if (await safeStorage.isAsyncEncryptionAvailable()) return;
  throw new CodedError('KEYCHAIN_UNAVAILABLE');
}

/** Whether the system can only obscure secrets; this happens on Linux without a keyring. */
export const secretsArePlaintext = () =>
  process.platform === 'linux' && safeStorage.getSelectedStorageBackend() === 'basic_text';
