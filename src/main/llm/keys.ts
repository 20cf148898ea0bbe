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
 * The provider of the stored key, since no other may get it. The settings can't tell: they may be
 * lost or already name the next provider.
 */
const keyRecord = record(
  paths.apiKeyRecordPath,
  z.object({ provider: z.enum(PROVIDER_KINDS).optional() }),
);

const saved = new Listeners<void>('API key saved');
export const onApiKeySaved = (listener: () => void) => saved.add(listener);

// Each profile has one key, for the provider in its settings.
export async function saveApiKey(key: string): Promise<void> {
  const { provider } = await loadConfig();
  await writeSecret(paths.apiKeyPath(), key);
  await keyRecord.change(() => ({ provider }));
  saved.notify();
}

export const clearApiKey = (): Promise<void> => deleteSecret(paths.apiKeyPath());

/** Deletes the key when the user chooses another provider, which must not get it. */
export const clearApiKeyWithProvider = () =>
  onConfigChanged(['provider'], () => {
    clearApiKey().catch((error) => logger.warn(`old API key not removed: ${errorName(error)}`));
  });

/** Whether the stored key, if there is one, belongs to this provider. */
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

/** Returns the user's own key for a provider. Rejects with LOCAL_NO_API_KEY if there is none. */
export async function loadApiKey(kind: ProviderKind): Promise<string> {
  const path = paths.apiKeyPath();
  const isForKind = (await loadConfig()).provider === kind && (await isFor(kind));
  const saved = isForKind ? await readSecret(path) : undefined;
  // Remove line breaks and invisible characters that were copied along: no header can hold them.
  const key = saved?.replace(/[^!-~]/g, '');
  if (key) return key;
  throw new CodedError(
    'LOCAL_NO_API_KEY',
    'Local mode is on but no API key is saved. Add your API key in Playtime, or switch to managed billing.',
  );
}
