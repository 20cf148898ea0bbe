import { access } from 'node:fs/promises';
import { app } from 'electron';
import { CodedError } from '#shared/codedError';
import { paths } from '../profile/paths';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

/** Stores the user's own key for a voice service, separately for each profile. */
const keyStore = (path: () => string, emptyCode: Uppercase<string>) => ({
  /** Saves a key. `null` deletes it. */
  set: async (key: string | null): Promise<void> => {
    if (key === null) return deleteSecret(path());
    if (!key.trim()) throw new CodedError(emptyCode);
    return writeSecret(path(), key.trim());
  },
  has: (): Promise<boolean> =>
    access(path()).then(
      () => true,
      () => false,
    ),
  /** Returns `null` if there is no key. Rejects if it can't be read. */
  get: async (): Promise<string | null> =>
    // A copied key may contain invisible characters, which aren't allowed in headers.
    (await readSecret(path()))?.replace(/[^!-~]/g, '') || null,
});

export const {
  set: setElevenLabsKey,
  has: hasElevenLabsKey,
  get: getElevenLabsKey,
} = keyStore(paths.elevenLabsKeyPath, 'ELEVEN_KEY_EMPTY');

const fishKey = keyStore(paths.fishKeyPath, 'FISH_KEY_EMPTY');
export const { set: setFishKey, has: hasFishKey } = fishKey;

/** Returns the key for Fish Audio, or `null` if there is none or it can't be read. */
export const resolveFishKey = async (): Promise<string | null> =>
  (!app.isPackaged && process.env.KEZ_FISH_DEV_KEY) || fishKey.get().catch(() => null);
