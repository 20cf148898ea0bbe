import type { ChatgptSignInResult } from '#shared/chatgpt';
import { pushLlmCapability } from '../../llm/capability';
import type { ChatgptLogin } from '../../llm/chatgpt/browserTrip';
import { adoptLogin, discardLogin } from '../../llm/chatgpt/signIn';
import { pushChatgptStatus } from '../../llm/chatgpt/status';
import { logger } from '../../service/log';

let hasOffer = false;

/** True once after somebody signed in to Kez whose ChatGPT plan can answer for companions. */
export function takePlanOffer(): boolean {
  const had = hasOffer;
  hasOffer = false;
  return had;
}

/**
 * Lets the account answer for companions, and gives its tokens back where they can't be kept. Whoever
 * came for something else is offered that.
 */
export async function keepAccount(
  login: ChatgptLogin,
  { isOffered = false } = {},
): Promise<ChatgptSignInResult> {
  const adopted = await adoptLogin(login);
  if (adopted.ok) {
    if (isOffered && adopted.planEnabled) hasOffer = true;
    // The windows heard of the sign-in's end before there was an account, and ask for the offer now.
    pushChatgptStatus();
    void pushLlmCapability();
  } else {
    logger.warn(`chatgpt-login: could not save the ChatGPT plan sign-in (${adopted.reason})`);
    void discardLogin(login);
  }
  return adopted;
}
