import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { existsSync, linkSync, mkdirSync, readFileSync, unlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { DecryptStringAsyncReturnValue, SafeStorage } from 'electron';
import { named } from './lacking';
import { getPath } from './paths';
import { onceReady } from './ready';

const PREFIX = Buffer.from('v1');
const IV_LENGTH = 12;
const TAG_LENGTH = 16;

/** Returns the key from a file that only its owner may read. That is less secure than a keyring. */
function key(): Buffer {
  const folder = getPath('userData');
  const path = join(folder, 'secret.key');
  if (!existsSync(path)) {
    mkdirSync(folder, { recursive: true });
    const draft = `${path}.${process.pid}`;
    writeFileSync(draft, randomBytes(32), { mode: 0o600 });
    try {
      linkSync(draft, path);
    } catch (error) {
      // Another process was faster, so use its key.
      if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
    } finally {
      unlinkSync(draft);
    }
  }
  return readFileSync(path);
}

/**
 * There is no keyring here. Electron then encrypts only if the program has accepted a built-in key.
 */
let plainTextWillDo = false;

async function encrypt(text: string): Promise<Buffer> {
  const iv = randomBytes(IV_LENGTH);
  const cipher = createCipheriv('aes-256-gcm', key(), iv);
  const body = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
  return Buffer.concat([PREFIX, iv, cipher.getAuthTag(), body]);
}

async function decrypt(blob: Buffer): Promise<DecryptStringAsyncReturnValue> {
  const start = PREFIX.length + IV_LENGTH;
  if (!blob.subarray(0, PREFIX.length).equals(PREFIX) || blob.length < start + TAG_LENGTH) {
    throw new Error(
      'Error while decrypting the ciphertext provided to safeStorage.decryptStringAsync.',
    );
  }
  const decipher = createDecipheriv('aes-256-gcm', key(), blob.subarray(PREFIX.length, start));
  decipher.setAuthTag(blob.subarray(start, start + TAG_LENGTH));
  const body = blob.subarray(start + TAG_LENGTH);
  const result = decipher.update(body, undefined, 'utf8') + decipher.final('utf8');
  return { result, shouldReEncrypt: false };
}

const module = named('safeStorage', {
  setUsePlainTextEncryption(use) {
    plainTextWillDo = use;
  },
  isAsyncEncryptionAvailable: async () => plainTextWillDo,
  getSelectedStorageBackend: () => 'basic_text' as const,
  encryptStringAsync: encrypt,
  decryptStringAsync: decrypt,
} satisfies Partial<SafeStorage>);
export const safeStorage = onceReady('safeStorage', module, ['setUsePlainTextEncryption']);
