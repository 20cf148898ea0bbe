import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { existsSync, linkSync, mkdirSync, readFileSync, unlinkSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { SafeStorage } from 'electron';
import { named } from './lacking';
import { getPath } from './paths';

const PREFIX = Buffer.from('v1');
const IV_LENGTH = 12;
const TAG_LENGTH = 16;

/** The key lies in a file that only its owner may read: weaker than a keyring, and named so. */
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
      // Another process was first: its key holds.
      if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
    } finally {
      unlinkSync(draft);
    }
  }
  return readFileSync(path);
}

function encrypt(text: string): Buffer {
  const iv = randomBytes(IV_LENGTH);
  const cipher = createCipheriv('aes-256-gcm', key(), iv);
  const body = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
  return Buffer.concat([PREFIX, iv, cipher.getAuthTag(), body]);
}

function decrypt(blob: Buffer): string {
  const start = PREFIX.length + IV_LENGTH;
  if (!blob.subarray(0, PREFIX.length).equals(PREFIX) || blob.length < start + TAG_LENGTH) {
    throw new Error('Error while decrypting the ciphertext provided to safeStorage.decryptString.');
  }
  const decipher = createDecipheriv('aes-256-gcm', key(), blob.subarray(PREFIX.length, start));
  decipher.setAuthTag(blob.subarray(start, start + TAG_LENGTH));
  return (
    decipher.update(blob.subarray(start + TAG_LENGTH), undefined, 'utf8') + decipher.final('utf8')
  );
}

export const safeStorage = named('safeStorage', {
  isEncryptionAvailable: () => true,
  getSelectedStorageBackend: () => 'basic_text' as const,
  encryptString: encrypt,
  decryptString: decrypt,
} satisfies Partial<SafeStorage>);
