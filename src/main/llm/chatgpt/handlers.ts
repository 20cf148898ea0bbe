import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { scopedChange } from '../../profile/barrier';
import { pushLlmCapability } from '../capability';
import { clearBlock, dismissWelcome, signOutChatgpt, switchAccount } from './session';
import { chatgptStatus } from './status';

const accountId = z.string().max(400);

handle(IpcChannel.chatgpt.status, [], chatgptStatus);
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
