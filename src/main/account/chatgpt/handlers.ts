import { z } from 'zod';
import type { ChatgptSignInOptions } from '#shared/chatgpt';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { pushLlmCapability } from '../../llm/capability';
import { listChatgptModels } from '../../llm/chatgpt/modelList';
import { loggerFor } from '../../service/log';
import { capture } from '../../telemetry/analytics';
import { onceReady } from '../following';
import { cancelAttempt } from './attempt';
import { connectPlan } from './connectPlan';
import { chatgptLoginStatus, linkChatgpt, unlinkChatgpt } from './link';
import { loginWithChatgpt, resendLoginCode, verifyLoginCode } from './login';
import { takePlanOffer } from './plan';

const { auth, chatgpt } = IpcChannel;
const code = z
  .string()
  .trim()
  .regex(/^[\d\s]{4,16}$/);

handle(auth.signinChatgpt, [], onceReady(loginWithChatgpt));
handle(auth.chatgptVerifyCode, [code], verifyLoginCode);
handle(auth.chatgptResendCode, [], resendLoginCode);
handle(auth.cancelChatgpt, [], cancelAttempt);
handle(auth.linkChatgpt, [], onceReady(linkChatgpt));
handle(auth.unlinkChatgpt, [], onceReady(unlinkChatgpt));
handle(auth.chatgptLoginStatus, [], chatgptLoginStatus);
handle(auth.chatgptTakePlanOffer, [], takePlanOffer);
handle(
  chatgpt.signIn,
  [z.object({ accountId: z.string().max(400).nullish(), enablePlan: z.boolean().optional() })],
  signInForPlan,
);
handle(chatgpt.cancelSignIn, [], cancelAttempt);

async function signInForPlan(options: ChatgptSignInOptions) {
  const result = await connectPlan(options);
  if (result.ok) {
    void pushLlmCapability();
    // Load the list of models now, so that the first reply needn't wait. A failure will show there.
    if (result.planEnabled) listChatgptModels().then(pushLlmCapability, () => {});
  } else if (result.reason !== 'cancelled') {
    const detail = signInFailureDetail(result.message);
    const text = detail ? `${result.reason} (${detail})` : result.reason;
    loggerFor('chatgpt').warn(`plan sign-in failed: ${text}`);
    capture('chatgpt_plan_sign_in_failed', {
      reason: result.reason,
      detail: detail ?? 'none',
      renewal: typeof options.accountId === 'string',
      enable_plan: options.enablePlan === true,
    });
  }
  return result;
}

/** Returns a failure's message if it is one word. Longer texts may contain names or paths. */
function signInFailureDetail(message = ''): string | null {
  const word = message.trim().replace(/\s+/g, '_');
  if (!word) return null;
  return /^[\w.-]{1,48}$/.test(word) ? word : 'other';
}
