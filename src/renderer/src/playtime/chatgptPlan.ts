import {
  activeChatgptAccount,
  type ChatgptSignInOptions,
  type ChatgptStatus,
  chatgptReady,
} from '#shared/chatgpt';
import { knownChatgptStatus, signInToChatgpt } from '../chatgpt/chatgptStore';
import type { PlaytimeTab } from '../stores/places';
import { usePreferences } from '../stores/preferences';
import { useUiStore } from '../stores/uiStore';
import { playtimeTabForSetup } from './modelAccess';

const currentSetup = () => playtimeTabForSetup(usePreferences.getState());

/** Returns the next step towards using the user's ChatGPT plan. */
export function planChatgptPlanAction(
  status: ChatgptStatus | null,
  setup: PlaytimeTab,
): 'show' | 'switch' | { signIn?: ChatgptSignInOptions } {
  if (status?.signingIn) return 'show';
  if (chatgptReady(status)) return setup === 'chatgpt' ? 'show' : 'switch';
  const account = activeChatgptAccount(status);
  if (account?.signedIn) return { signIn: { accountId: account.id, enablePlan: true } };
  return setup === 'chatgpt' && account ? { signIn: { accountId: account.id } } : {};
}

/** Handles the "ChatGPT plan" button of an announcement, with a sign-in if necessary. */
export async function runChatgptPlan(): Promise<void> {
  const { navigate } = useUiStore.getState();
  const next = planChatgptPlanAction(await knownChatgptStatus(), currentSetup());
  navigate({ kind: 'credits', tab: 'chatgpt', useChatgptPlan: next === 'switch' });
  if (typeof next === 'string') return;
  const result = await signInToChatgpt(next.signIn);
  const isStillThere = useUiStore.getState().view.kind === 'credits';
  if (result?.ok && chatgptReady(result.status) && isStillThere && currentSetup() !== 'chatgpt') {
    navigate({ kind: 'credits', tab: 'chatgpt', useChatgptPlan: true });
  }
}
