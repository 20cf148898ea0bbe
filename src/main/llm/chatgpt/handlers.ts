import { z } from 'zod';
import type { ChatgptSignInOptions } from '#shared/chatgpt';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { scopedChange } from '../../profile/barrier';
import { loggerFor } from '../../service/log';
import { capture } from '../../telemetry/analytics';
import { pushLlmCapability } from '../capability';
import { listChatgptModels } from './modelList';
import { clearBlock, dismissWelcome, signOutChatgpt, switchAccount } from './session';
import { cancelSignIn, signInChatgpt } from './signIn';
import { chatgptStatus } from './status';

const accountId = z.string().max(400);

handle(IpcChannel.chatgpt.status, [], chatgptStatus);
handle(
  IpcChannel.chatgpt.signIn,
  [z.object({ accountId: accountId.nullish(), enablePlan: z.boolean().optional() })],
  signIn,
);
handle(IpcChannel.chatgpt.cancelSignIn, [], cancelSignIn);
handle(
  IpcChannel.chatgpt.signOut,
  [z.object({ accountId: accountId.optional() })],
  ({ accountId }) => signOutChatgpt(accountId),
);
handle(
  IpcChannel.chatgpt.switchAccount,
  [z.object({ accountId })],
  scopedChange(async ({ accountId }: { accountId: string }) => {
    const status = await switchAccount(accountId);
    void pushLlmCapability();
    return status;
  }),
);
handle(IpcChannel.chatgpt.dismissWelcome, [], scopedChange(dismissWelcome));
handle(IpcChannel.chatgpt.clearLimit, [], clearBlock);

async function signIn(options: ChatgptSignInOptions) {
  const result = await signInChatgpt(options);
  if (result.ok) {
    void pushLlmCapability();
    // The first answer needn't wait for the list then. A failure will show there.
    if (result.planEnabled) listChatgptModels().then(pushLlmCapability, () => {});
  } else if (result.reason !== 'cancelled') {
    const detail = signInFailureDetail(result.message);
    const told = detail ? `${result.reason} (${detail})` : result.reason;
    loggerFor('chatgpt').warn(`plan sign-in failed: ${told}`);
    capture('chatgpt_plan_sign_in_failed', {
      reason: result.reason,
      detail: detail ?? 'none',
      renewal: typeof options.accountId === 'string',
      enable_plan: options.enablePlan === true,
    });
  }
  return result;
}

/** As much of a failure as may leave the device: a word, and no sentence with names or paths. */
function signInFailureDetail(message = ''): string | null {
  const word = message.trim().replace(/\s+/g, '_');
  if (!word) return null;
  return /^[\w.-]{1,48}$/.test(word) ? word : 'other';
}
