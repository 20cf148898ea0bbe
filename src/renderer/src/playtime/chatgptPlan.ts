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

const setupOfNow = () => playtimeTabForSetup(usePreferences.getState());

/** What is missing until the companions think with the user's ChatGPT plan. */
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

/** Leads an announcement's reader to their ChatGPT plan, through the sign-in if need be. */
export async function runChatgptPlan(): Promise<void> {
  const { navigate } = useUiStore.getState();
  const next = planChatgptPlanAction(await knownChatgptStatus(), setupOfNow());
  navigate({ kind: 'credits', tab: 'chatgpt', useChatgptPlan: next === 'switch' });
  if (typeof next === 'string') return;
  const result = await signInToChatgpt(next.signIn);
  const isStillThere = useUiStore.getState().view.kind === 'credits';
  if (result?.ok && chatgptReady(result.status) && isStillThere && setupOfNow() !== 'chatgpt') {
    navigate({ kind: 'credits', tab: 'chatgpt', useChatgptPlan: true });
  }
}
