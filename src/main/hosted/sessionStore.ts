import { CodedError, codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { paths } from '../profile/paths';
import { logger } from '../service/log';
import { withFileLock } from '../storage/fileLock';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

/** The key under which the hosted backend's client keeps the session. */
export const SESSION_KEY = 'session';

type Entries = ReadonlyMap<string, string>;

/**
 * The file's content. Only this program writes it, so it stays valid if the keyring locks later.
 */
let cache: { path: string; entries: Entries } | undefined;

/** The storage of the hosted backend's client, encrypted by the system. */
export const sessionStore = {
  getItem: (key: string): Promise<string | null> =>
    withEntries(async (_path, entries) => entries?.get(key) ?? null),

  setItem: (key: string, value: string): Promise<void> =>
    withEntries(async (path, entries) => {
      if (entries?.get(key) === value) return;
      await store(path, new Map(entries).set(key, value));
    }),

  removeItem: (key: string): Promise<void> =>
    withEntries(async (path, entries) => {
      if (entries && !entries.has(key)) return;
      const rest = new Map(entries);
      rest.delete(key);
      try {
        if (entries) await store(path, rest);
        else if (key === SESSION_KEY) throw new CodedError('SESSION_UNAVAILABLE');
      } catch (error) {
        if (codeOf(error) !== 'SESSION_UNAVAILABLE') throw error;
        // Delete the file: a leftover session would sign the user in again.
        await deleteSecret(path);
        cache = { path, entries: rest };
      }
    }),
};

/**
 * Runs one operation at a time, since each change writes all entries. `entries` is undefined while
 * the file can't be read.
 */
const withEntries = <T>(use: (path: string, entries?: Entries) => Promise<T>): Promise<T> => {
  const path = paths.sessionPath();
  // A separate lock, because reading and writing the file take the file's own.
  return withFileLock(`${path}#entries`, async () => use(path, await load(path)));
};

async function load(path: string): Promise<Entries | undefined> {
  if (cache?.path === path) return cache.entries;
  const text = await readSecret(path).catch((error: Error) => {
    const code = codeOf(error);
    if (code === 'KEYCHAIN_UNAVAILABLE') return null;
    if (code !== 'SECRET_DAMAGED') throw error;
    logger.warn(
      `sessionStore: decrypt failed and keyring IS available; treating as corruption and clearing: ${error.message}`,
    );
    return '';
  });
  if (text === null) {
    logger.warn(
      'sessionStore: keyring unavailable on decrypt; leaving session.bin intact (transient)',
    );
    return undefined;
  }
  const stored = parseObjectText(text);
  if (text !== undefined && !stored) await deleteSecret(path);
  const entries = Object.entries(stored ?? {}).map(([key, value]) => [key, String(value)] as const);
  cache = { path, entries: new Map(entries) };
  return cache.entries;
}

async function store(path: string, entries: Entries): Promise<void> {
  if (entries.size === 0) {
    await deleteSecret(path);
  } else {
    await writeSecret(path, JSON.stringify(Object.fromEntries(entries))).catch((error: unknown) => {
      throw codeOf(error) === 'KEYCHAIN_UNAVAILABLE'
        ? new CodedError('SESSION_UNAVAILABLE')
        : error;
    });
  }
  cache = { path, entries };
}
