import type { ChatgptStatus } from '#shared/chatgpt';
import { chatgptReady } from '#shared/chatgpt';
import type { BackendKind } from '#shared/config';
import type { ProviderKind } from '#shared/models';
import { kez } from '../link/kez';
import type { PlaytimeTab } from '../stores/places';
import { savePreferences, usePreferences } from '../stores/preferences';

/** The sources of models, in the order of their tabs. */
export const PLAYTIME_TABS = ['kez', 'chatgpt', 'mykeys'] as const satisfies PlaytimeTab[];

interface Setup {
  ai_backend_kind: BackendKind;
  provider: ProviderKind;
}

/** Returns the source that the companions currently use. */
export function playtimeTabForSetup({ ai_backend_kind, provider }: Setup): PlaytimeTab {
  if (ai_backend_kind !== 'local') return 'kez';
  return provider === 'chatgpt' ? 'chatgpt' : 'mykeys';
}

export const usePlaytimeSetup = () => usePreferences(playtimeTabForSetup);

/** Returns whether to wait for the accounts, ask about the offered plan, or drop the offer. */
export function chatgptPlanIntentStep(
  status: ChatgptStatus | null,
  setup: PlaytimeTab,
): 'wait' | 'confirm' | 'drop' {
  if (!status) return 'wait';
  return chatgptReady(status) && setup !== 'chatgpt' ? 'confirm' : 'drop';
}

/** Switches the companions to another source of models. Rejects if that can't be saved. */
export async function switchModelAccess(to: PlaytimeTab): Promise<void> {
  const { provider, ai_backend_kind } = usePreferences.getState();
  const next = nextProvider(to, provider);
  // The main process deletes the old provider's key, so that the new one doesn't get it.
  if (next !== provider && !(await savePreferences({ provider: next }))) {
    throw new Error('the provider was not saved');
  }
  const kind = to === 'kez' ? 'cloud-proxy' : 'local';
  if (kind !== ai_backend_kind) await kez.proxyConfigure(kind);
}

function nextProvider(to: PlaytimeTab, provider: ProviderKind): ProviderKind {
  if (to === 'chatgpt') return 'chatgpt';
  return to === 'mykeys' && provider === 'chatgpt' ? 'anthropic' : provider;
}
