import { dirname, join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { logger } from '../service/log';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

const secretPathOf = (target: string) => join(dirname(target), 'web_search_key.bin');

interface KeyRead {
  key?: string;
  /** The key couldn't be stored safely yet: the file is the only one to have it. */
  onlyInFile?: boolean;
  /** The system's secrets are locked, and the next read may find a key. */
  locked?: boolean;
}

/**
 * The key that belongs to the configuration at `target`. One that an older build left `inFile`
 * moves to secret storage first.
 */
export async function readWebSearchKey(
  target: string,
  inFile: string | undefined,
): Promise<KeyRead> {
  try {
    const stored = await readSecret(secretPathOf(target));
    if (stored !== undefined) return { key: stored };
  } catch (error) {
    // One that was sealed on another computer stays unreadable, and counts as none.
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

/** The same text, whole or damaged, without the key that an older build wrote into it. */
export const withoutWebSearchKey = (text: string) => text.replace(KEY_WITH_COMMA, '');
