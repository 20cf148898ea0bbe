import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { newUpdateKey, type UpdateKey, updateKey } from './sign';

/** In a folder that git ignores. */
const TRIAL_KEY = join(import.meta.dirname, '../../.cache/trial-update-key');

/**
 * Returns the key that signs this release: the project's own, or one for trials that stays on this
 * machine.
 */
export async function findUpdateKey(): Promise<UpdateKey> {
  const { KEZ_UPDATE_SECRET } = process.env;
  if (KEZ_UPDATE_SECRET) return updateKey(KEZ_UPDATE_SECRET);
  const kept = await readFile(TRIAL_KEY, 'utf8').catch(() => null);
  if (kept) return updateKey(kept);
  const key = newUpdateKey();
  await mkdir(dirname(TRIAL_KEY), { recursive: true });
  await writeFile(TRIAL_KEY, key.secret, { mode: 0o600 });
  return key;
}
