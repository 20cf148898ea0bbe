import type { ChatgptSignInResult } from '#shared/chatgpt';
import { pushLlmCapability } from '../../llm/capability';
import type { ChatgptLogin } from '../../llm/chatgpt/browserTrip';
import { adoptLogin, discardLogin } from '../../llm/chatgpt/signIn';
import { logger } from '../../service/log';

let hasOffer = false;

/** Somebody signed in to Kez, and their ChatGPT plan can answer for companions. */
export function offerPlan(): void {
  hasOffer = true;
}

/** True once after that. */
export function takePlanOffer(): boolean {
  const had = hasOffer;
  hasOffer = false;
  return had;
}

/** Lets the account answer for companions, and gives its tokens back where they can't be kept. */
export async function keepAccount(login: ChatgptLogin): Promise<ChatgptSignInResult> {
  const adopted = await adoptLogin(login);
  if (adopted.ok) {
    void pushLlmCapability();
  } else {
    logger.warn(`chatgpt-login: could not save the ChatGPT plan sign-in (${adopted.reason})`);
    void discardLogin(login);
  }
  return adopted;
}
