import type { ChatgptAccount, ChatgptStatus } from '#shared/chatgpt';
import { IpcChannel } from '#shared/ipc/contract';
import { paths } from '../../profile/paths';
import { pushToAll } from '../../windows/push';
import { isPlanEnabled, type StoredAccount, tokenOf } from './accounts';
import { blockOf, isUsageLimited } from './limits';
import { cachedModelsOf } from './models';
import { readVault } from './vault';

/** The sign-in that is open in the browser. A new one cancels it. */
export const signingIn: { attempt?: AbortController } = {};

export async function chatgptStatus(): Promise<ChatgptStatus> {
  const { accounts, activeId, welcomeSeen } = await readVault(paths.chatgptAccountsPath());
  const labels = chatgptAccountLabels(accounts);
  return {
    accounts: accounts.map(
      (account, i): ChatgptAccount => ({
        id: account.id,
        email: account.email,
        label: labels[i] ?? '',
        signedIn: tokenOf(account) !== null,
        planEnabled: isPlanEnabled(account),
      }),
    ),
    activeId,
    signingIn: signingIn.attempt !== undefined,
    usageLimited: activeId !== null && isUsageLimited(activeId),
    blockedCode: activeId === null ? null : blockOf(activeId),
    welcomeSeen,
    models: activeId ? cachedModelsOf(activeId) : [],
  };
}

/**
 * Returns a label for each account. Those that share an address are numbered from the second on.
 */
function chatgptAccountLabels(accounts: StoredAccount[]): string[] {
  const seen = new Map<string, number>();
  return accounts.map(({ email }) => {
    const label = email ?? 'ChatGPT account';
    const count = (seen.get(label) ?? 0) + 1;
    seen.set(label, count);
    return count > 1 ? `${label} (${count})` : label;
  });
}

/** Pushes the state of the accounts to every window. */
export function pushChatgptStatus(): void {
  void chatgptStatus().then((status) => pushToAll(IpcChannel.chatgpt.statusChanged, status));
}
