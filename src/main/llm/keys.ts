import { access } from 'node:fs/promises';
import { safeStorage } from 'electron';
import { hostedSession } from '../account/hostedSession';
import { logger } from '../app/log';
import { loadConfig, updateConfig } from '../config/store';
import { paths } from '../profile/paths';
import { getActiveScope, SCOPE_LOCAL } from '../profile/scope';
import { deleteSecret, readSecret, writeSecret } from '../storage/secrets';
import type { BackendKind } from './types';

export const LOCAL_NO_API_KEY = 'LOCAL_NO_API_KEY';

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
  const key = await readSecret(paths.apiKeyPath());
  if (key) return key;
  throw new Error(
    `${LOCAL_NO_API_KEY}: Local mode is on but no API key is saved. Add your API key in Settings, or switch to managed billing.`,
  );
}

/** Whether the system can only obscure secrets; this happens on Linux without a keyring. */
export const keysArePlaintext = () =>
  process.platform === 'linux' && safeStorage.getSelectedStorageBackend() === 'basic_text';

const listeners: ((kind: BackendKind) => void)[] = [];

/** Told after each time that the kind was set, also to what it was. */
export function onAiBackendKindChanged(listener: (kind: BackendKind) => void): void {
  listeners.push(listener);
}

function notify(kind: BackendKind): void {
  for (const listener of listeners) {
    try {
      listener(kind);
    } catch (error) {
      logger.warn(`a listener to the backend kind failed: ${(error as Error).message}`);
    }
  }
}

export const getAiBackendKind = async (): Promise<BackendKind> =>
  (await loadConfig()).ai_backend_kind;

export async function setAiBackendKind(
  kind: BackendKind,
  source: 'default' | 'user' = 'user',
): Promise<void> {
  await updateConfig((config) => ({
    ...config,
    ai_backend_kind: kind,
    ai_backend_kind_source: source,
  }));
  notify(kind);
}

/** Moves who signs in to the hosted service, unless they chose otherwise or have a key. */
export async function applyCloudDefaultForSignIn(): Promise<void> {
  const scope = getActiveScope();
  const { ai_backend_kind, ai_backend_kind_source } = await loadConfig();
  if (ai_backend_kind_source === 'user' || ai_backend_kind === 'cloud-proxy') return;
  if (await hasApiKey()) return;

  let changed = false;
  // Into the profile that this began in, whichever is active by now.
  await updateConfig(
    (config) => {
      changed =
        config.ai_backend_kind_source !== 'user' && config.ai_backend_kind !== 'cloud-proxy';
      return changed
        ? { ...config, ai_backend_kind: 'cloud-proxy', ai_backend_kind_source: 'default' }
        : config;
    },
    { scope },
  );
  if (changed && getActiveScope() === scope) notify('cloud-proxy');
}

/** The same for who is known to the hosted service already when the program starts. */
export async function ensureCloudDefaultForSignedIn(): Promise<void> {
  const isKnown = getActiveScope() !== SCOPE_LOCAL || (await hostedSession());
  if (isKnown) await applyCloudDefaultForSignIn();
}
