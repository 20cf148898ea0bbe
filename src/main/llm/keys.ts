import { access } from 'node:fs/promises';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import { PROVIDER_KINDS, type ProviderKind } from '#shared/models';
import { loadConfig, onConfigChanged } from '../config/store';
import { paths } from '../profile/paths';
import { Listeners } from '../service/listeners';
import { errorName, logger } from '../service/log';
import { record } from '../storage/record';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

/**
 * Whose key it is, which no other provider may get. The settings can't tell: they may be lost, or
 * name the next one while the old key can't be removed.
 */
const keyRecord = record(
  paths.apiKeyRecordPath,
  z.object({ provider: z.enum(PROVIDER_KINDS).optional() }),
);

const saved = new Listeners<void>('API key saved');
export const onApiKeySaved = (listener: () => void) => saved.add(listener);

// One key for each profile: that of the provider in its settings.
export async function saveApiKey(key: string): Promise<void> {
  const { provider } = await loadConfig();
  await writeSecret(paths.apiKeyPath(), key);
  await keyRecord.change(() => ({ provider }));
  saved.notify();
}

export const clearApiKey = (): Promise<void> => deleteSecret(paths.apiKeyPath());

/** Gives the key up when another provider is chosen, which must never get it. */
export const clearApiKeyWithProvider = () =>
  onConfigChanged(['provider'], () => {
    clearApiKey().catch((error) => logger.warn(`old API key not removed: ${errorName(error)}`));
  });

/** Whether the key that is kept, if any, is one for this provider. */
async function isFor(kind: ProviderKind): Promise<boolean> {
  const { provider = kind } = await keyRecord.read();
  return provider === kind;
}

export async function hasApiKey(): Promise<boolean> {
  const path = paths.apiKeyPath();
  const { provider } = await loadConfig();
  return (
    (await isFor(provider)) &&
    access(path).then(
      () => true,
      () => false,
    )
  );
}

/** The user's own key for a provider, or the refusal that asks for one. */
export async function loadApiKey(kind: ProviderKind): Promise<string> {
  const path = paths.apiKeyPath();
  const isTheirs = (await loadConfig()).provider === kind && (await isFor(kind));
  const saved = isTheirs ? await readSecret(path) : undefined;
  // A key may have been copied with line breaks or invisible characters, which no header can hold.
  const key = saved?.replace(/[^!-~]/g, '');
  if (key) return key;
  throw new CodedError(
    'LOCAL_NO_API_KEY',
    'Local mode is on but no API key is saved. Add your API key in Playtime, or switch to managed billing.',
  );
}
