import type { BackendKind } from '#shared/config';
import { loadConfig, updateConfig } from '../config/store';
import { hostedSession } from '../hosted/hostedSession';
import { isProfileOpen } from '../profile/barrier';
import { currentUserId, getActiveScope } from '../profile/scope';
import { Listeners } from '../service/listeners';
import { capture } from '../telemetry/analytics';
import { hasApiKey } from './keys';

const changed = new Listeners<BackendKind>('backend kind');

/** Notifies `listener` whenever the kind is set, even if it stays the same. */
export const onAiBackendKindChanged = (listener: (kind: BackendKind) => void) =>
  changed.add(listener);

export const getAiBackendKind = async (): Promise<BackendKind> =>
  (await loadConfig()).ai_backend_kind;

/** Saves the kind that the user has chosen. No default replaces it from then on. */
export async function setAiBackendKind(kind: BackendKind): Promise<void> {
  await updateConfig((config) => ({
    ...config,
    ai_backend_kind: kind,
    ai_backend_kind_source: 'user',
  }));
  capture('backend_selected', { backend: kind });
  changed.notify(kind);
}

/** Moves users who sign in to the hosted service, unless they chose otherwise or have a key. */
export async function applyCloudDefaultForSignIn(): Promise<void> {
  const scope = getActiveScope();
  const { ai_backend_kind, ai_backend_kind_source } = await loadConfig();
  if (ai_backend_kind_source === 'user' || ai_backend_kind === 'cloud-proxy') return;
  if (await hasApiKey()) return;

  let moved = false;
  // Another profile may have opened since: change the one that this began in.
  await updateConfig(
    (config) => {
      moved = config.ai_backend_kind_source !== 'user' && config.ai_backend_kind !== 'cloud-proxy';
      return moved
        ? { ...config, ai_backend_kind: 'cloud-proxy', ai_backend_kind_source: 'default' }
        : config;
    },
    { scope },
  );
  if (moved && isProfileOpen(scope)) changed.notify('cloud-proxy');
}

/** Moves a user who is already signed in when the program starts, under the same conditions. */
export async function ensureCloudDefaultForSignedIn(): Promise<void> {
  const isKnown = currentUserId() !== null || (await hostedSession());
  if (isKnown) await applyCloudDefaultForSignIn();
}
