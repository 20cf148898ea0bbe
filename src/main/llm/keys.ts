import { access } from 'node:fs/promises';
import { CodedError } from '#shared/codedError';
import type { ProviderKind } from '#shared/models';
import { loadConfig, onConfigChanged } from '../config/store';
import { paths } from '../profile/paths';
import { errorName, logger } from '../service/log';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

/** Keys that no provider may get any more, whether or not they are gone from the disk by now. */
const givenUp = new Set<string>();

// One key for each profile: that of the provider in its settings.
export async function saveApiKey(key: string): Promise<void> {
  const path = paths.apiKeyPath();
  await writeSecret(path, key);
  givenUp.delete(path);
}

export async function clearApiKey(): Promise<void> {
  const path = paths.apiKeyPath();
  givenUp.add(path);
  await deleteSecret(path);
}

/** Gives the key up when another provider is chosen, which must never get it. */
export const clearApiKeyWithProvider = () =>
  onConfigChanged(['provider'], () => {
    clearApiKey().catch((error) => logger.warn(`old API key not removed: ${errorName(error)}`));
  });

export async function hasApiKey(): Promise<boolean> {
  const path = paths.apiKeyPath();
  if (givenUp.has(path)) return false;
  return access(path).then(
    () => true,
    () => false,
  );
}

/** The user's own key for a provider, or the refusal that asks for one. */
export async function loadApiKey(kind: ProviderKind): Promise<string> {
  const path = paths.apiKeyPath();
  const isTheirs = (await loadConfig()).provider === kind;
  const saved = isTheirs && !givenUp.has(path) ? await readSecret(path) : undefined;
  // A key may have been copied with line breaks or invisible characters, which no header can hold.
  const key = saved?.replace(/[^!-~]/g, '');
  if (key) return key;
  throw new CodedError(
    'LOCAL_NO_API_KEY',
    'Local mode is on but no API key is saved. Add your API key in Settings, or switch to managed billing.',
  );
}
