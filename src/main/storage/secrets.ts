import { mkdir, readFile, rm } from 'node:fs/promises';
import { dirname } from 'node:path';
import { safeStorage } from 'electron';
import { CodedError, codeOf } from '#shared/codedError';
import { logger } from '../service/log';
import { writeFileDurable } from './durable';
import { withFileLock } from './fileLock';

const OWNER_ONLY = 0o600;

/** Error messages of the system's secret store while it is temporarily unavailable. */
const OUT_OF_REACH =
  /keychain|denied|not available|unavailable|user canceled|interaction is not allowed/i;

/**
 * Returns the text that `writeSecret` stored, or undefined if there is none. Rejects with
 * KEYCHAIN_UNAVAILABLE while the system's secret store is locked. Rejects with SECRET_DAMAGED if
 * the text can never be read.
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

/** Encrypts the value, so that only this user of this system can read it. */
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
  await writeFileDurable(path, sealed, { mode: OWNER_ONLY });
}

async function requireKeychain(): Promise<void> {
  // Without a keyring, Linux only accepts secrets with a built-in key. The window warns the user.
  safeStorage.setUsePlainTextEncryption(true);
  if (await safeStorage.isAsyncEncryptionAvailable()) return;
  throw new CodedError('KEYCHAIN_UNAVAILABLE');
}

/** Whether secrets are only obscured, as on Linux without a keyring. */
export const secretsArePlaintext = () =>
  process.platform === 'linux' && safeStorage.getSelectedStorageBackend() === 'basic_text';
