import { mkdir, readFile, rm } from 'node:fs/promises';
import { dirname } from 'node:path';
import { safeStorage } from 'electron';
import { CodedError, codeOf } from '#shared/codedError';
import { writeFileDurable } from './durable';

const OWNER_ONLY = 0o600;

/**
 * The text that `writeSecret` put there, or undefined when there is none. Rejects when there is one
 * that can't be read: with KEYCHAIN_UNAVAILABLE if that may pass.
 */
export async function readSecret(path: string): Promise<string | undefined> {
  const sealed = await readFile(path).catch((error: unknown) => {
    if (codeOf(error) === 'ENOENT') return undefined;
    throw error;
  });
  if (!sealed) return undefined;
  requireKeychain();
  return safeStorage.decryptString(sealed);
}

/** Replaces the file by one that only this user of this system can read. */
export async function writeSecret(path: string, value: string): Promise<void> {
  requireKeychain();
  const sealed = safeStorage.encryptString(value);
  await mkdir(dirname(path), { recursive: true });
  await writeFileDurable(path, sealed, OWNER_ONLY);
}

export const deleteSecret = (path: string) => rm(path, { force: true });

function requireKeychain(): void {
  if (!safeStorage.isEncryptionAvailable()) throw new CodedError('KEYCHAIN_UNAVAILABLE');
}

/** Whether the system can only obscure secrets; this happens on Linux without a keyring. */
export const secretsArePlaintext = () =>
  process.platform === 'linux' && safeStorage.getSelectedStorageBackend() === 'basic_text';
