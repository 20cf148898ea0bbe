import type { ChatgptStatus } from '#shared/chatgpt';
import { chatgptReady } from '#shared/chatgpt';
import type { BackendKind } from '#shared/config';
import type { ProviderKind } from '#shared/models';
import { kez } from '../link/kez';
import type { PlaytimeTab } from '../stores/places';
import { savePreferences, usePreferences } from '../stores/preferences';

/** The ways to a model, in the order of their tabs. */
export const PLAYTIME_TABS = ['kez', 'chatgpt', 'mykeys'] as const satisfies PlaytimeTab[];

interface Setup {
  ai_backend_kind: BackendKind;
  provider: ProviderKind;
}

/** The way that the companions take now. */
export function playtimeTabForSetup({ ai_backend_kind, provider }: Setup): PlaytimeTab {
  if (ai_backend_kind !== 'local') return 'kez';
  return provider === 'chatgpt' ? 'chatgpt' : 'mykeys';
}

export const usePlaytimeSetup = () => usePreferences(playtimeTabForSetup);

/**
 * What to do when another screen has offered the user their ChatGPT plan: wait until the accounts
 * are known, ask whether to switch, or nothing.
 */
export function chatgptPlanIntentStep(
  status: ChatgptStatus | null,
  setup: PlaytimeTab,
): 'wait' | 'confirm' | 'drop' {
  if (!status) return 'wait';
  return chatgptReady(status) && setup !== 'chatgpt' ? 'confirm' : 'drop';
}

/** Lets the companions think in another way. Rejects when that can't be saved. */
export async function switchModelAccess(to: PlaytimeTab): Promise<void> {
  const { provider, ai_backend_kind } = usePreferences.getState();
  const next = nextProvider(to, provider);
  // The main process gives up the old provider's key, which the new one must not get.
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
