import { access } from 'node:fs/promises';
import { app } from 'electron';
import { CodedError } from '#shared/codedError';
import { paths } from '../profile/paths';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

/** A key of the user's own for a voice service, kept for each profile. */
const keptAt = (path: () => string, emptyCode: Uppercase<string>) => ({
  /** Null removes it. */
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
  /** Null when there is none; rejects when it can't be read. */
  get: async (): Promise<string | null> =>
    // It may have been copied with invisible characters, which no header can hold.
    (await readSecret(path()))?.replace(/[^!-~]/g, '') || null,
});

export const {
  set: setElevenLabsKey,
  has: hasElevenLabsKey,
  get: getElevenLabsKey,
} = keptAt(paths.elevenLabsKeyPath, 'ELEVEN_KEY_EMPTY');

const fishKey = keptAt(paths.fishKeyPath, 'FISH_KEY_EMPTY');
export const { set: setFishKey, has: hasFishKey } = fishKey;

/** The key for Fish Audio; null without one that can be read. */
export const resolveFishKey = async (): Promise<string | null> =>
  (!app.isPackaged && process.env.KEZ_FISH_DEV_KEY) || fishKey.get().catch(() => null);
