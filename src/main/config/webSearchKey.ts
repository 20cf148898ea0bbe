import { dirname, join } from 'node:path';
import { logger } from '../service/log';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

const secretPathOf = (target: string) => join(dirname(target), 'web_search_key.bin');

/** Keys of older files that can't be stored safely yet. They stay in memory, and off the disk. */
const unstored = new Map<string, string>();

/**
 * The key that belongs to the configuration at `target`. One that an older build left `inFile`
 * moves to secret storage first. Rejects when there is a key that can't be read.
 */
export async function readWebSearchKey(
  target: string,
  inFile: string | undefined,
): Promise<string | undefined> {
  const stored = await readSecret(secretPathOf(target));
  if (stored !== undefined) return stored;
  const key = inFile || unstored.get(target);
  if (!key) return undefined;
  try {
    await storeWebSearchKey(target, key);
  } catch (error) {
    if (!unstored.has(target)) {
      logger.warn(`web search key not stored yet: ${(error as Error).message}`);
    }
    unstored.set(target, key);
  }
  return key;
}

export async function storeWebSearchKey(target: string, key: string | undefined): Promise<void> {
  if (key) await writeSecret(secretPathOf(target), key);
  else await deleteSecret(secretPathOf(target));
  unstored.delete(target);
}

const KEY = /"web_search_api_key"\s*:\s*(?:"(?:[^"\\]|\\.)*"?|[^\s",{}[\]]+)/.source;
const KEY_WITH_COMMA = new RegExp(`,\\s*${KEY}|${KEY}\\s*,?\\s*`, 'g');

/** The same text, whole or damaged, without the key that an older build wrote into it. */
export const withoutWebSearchKey = (text: string) => text.replace(KEY_WITH_COMMA, '');
