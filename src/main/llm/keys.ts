import { access } from 'node:fs/promises';
import { CodedError } from '#shared/codedError';
import { paths } from '../profile/paths';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';

// One key for each profile, whichever provider it is for.
export const saveApiKey = (key: string) => writeSecret(paths.apiKeyPath(), key);
export const clearApiKey = () => deleteSecret(paths.apiKeyPath());
export const hasApiKey = () =>
  access(paths.apiKeyPath()).then(
    () => true,
    () => false,
  );

/** The user's own key, or the refusal that asks for one. */
export async function loadApiKey(): Promise<string> {
  // A key may have been copied with line breaks or invisible characters, which no header can hold.
  const key = (await readSecret(paths.apiKeyPath()))?.replace(/[^!-~]/g, '');
  if (key) return key;
  throw new CodedError(
    'LOCAL_NO_API_KEY',
    'Local mode is on but no API key is saved. Add your API key in Settings, or switch to managed billing.',
  );
}
