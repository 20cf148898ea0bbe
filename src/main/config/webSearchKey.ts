import { dirname, join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { logger } from '../service/log';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

const secretPathOf = (target: string) => join(dirname(target), 'web_search_key.bin');

interface KeyRead {
  key?: string;
  /** The key is only in the file, because the secret storage has refused it. */
  onlyInFile?: boolean;
  /** The system's secret storage is locked. A later read may find a key. */
  locked?: boolean;
}

/**
 * Returns the key for the settings file `target`. A key that an older build left `inFile` first
 * moves to the secret storage.
 */
export async function readWebSearchKey(
  target: string,
  inFile: string | undefined,
): Promise<KeyRead> {
  try {
    const stored = await readSecret(secretPathOf(target));
    if (stored !== undefined) return { key: stored };
  } catch (error) {
    // A key that was encrypted on another computer can't be read, and counts as missing.
    return { locked: codeOf(error) === 'KEYCHAIN_UNAVAILABLE' };
  }
  if (!inFile) return {};
  try {
    await storeWebSearchKey(target, inFile);
    return { key: inFile };
  } catch (error) {
    logger.warn(`web search key not stored yet: ${(error as Error).message}`);
    return { key: inFile, onlyInFile: true };
  }
}

export const storeWebSearchKey = (target: string, key: string | undefined): Promise<void> =>
  key ? writeSecret(secretPathOf(target), key) : deleteSecret(secretPathOf(target));

const KEY = /"web_search_api_key"\s*:\s*(?:"(?:[^"\\]|\\.)*"?|[^\s",{}[\]]+)/.source;
const KEY_WITH_COMMA = new RegExp(`,\\s*${KEY}|${KEY}\\s*,?\\s*`, 'g');

/** Removes the key from a settings text, even from a damaged one. */
export const withoutWebSearchKey = (text: string) => text.replace(KEY_WITH_COMMA, '');
