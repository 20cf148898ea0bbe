import type { ChatgptStatus } from '#shared/chatgpt';
import { codeOf } from '#shared/codedError';
import { paths } from '../../profile/paths';
import { loggerFor } from '../../service/log';
import { settlesWithin } from '../../service/settlesWithin';
import { notifyTokenChange, refreshOf } from './accessToken';
import { clearTokens, isPlanEnabled, tokenOf } from './accounts';
import { discoverEndpoints } from './endpoints';
import { assertNotRefused, forgetRefusals, noteRefusal, USAGE_LIMIT_PROBE_MS } from './limits';
import { forgetModels } from './models';
import { chatgptStatus, pushChatgptStatus } from './status';
import { revokeRefreshToken } from './tokens';
import { accountIn, changeVault, readVault } from './vault';

const log = loggerFor('chatgpt');
const SIGN_OUT_SETTLE_MS = 5000;

/** Signs an account out, the active one by default. It stays listed, to sign in again. */
export async function signOutChatgpt(
  accountId?: string,
): Promise<{ ok: true; revoked: boolean; status: ChatgptStatus }> {
  const path = paths.chatgptAccountsPath();
  const signedOut = await changeVault(path, (vault) => {
    const account = accountIn(vault, accountId ?? vault.activeId);
    if (!account) return undefined;
    const { id, client_id, refresh_token } = account;
    clearTokens(account);
    account.id_token = null;
    return { id, client_id, refresh_token, wasActive: id === vault.activeId };
  });
  let revoked = true;
  if (signedOut) {
    const { id, client_id, refresh_token, wasActive } = signedOut;
    if (wasActive) notifyTokenChange(path, null);
    forgetModels(id);
    // A running renewal notices that the account is signed out, and revokes its new tokens itself.
    await settlesWithin(refreshOf(id), SIGN_OUT_SETTLE_MS);
    if (refresh_token) {
      revoked = await revokeRefreshToken(await discoverEndpoints(), client_id, refresh_token);
      log.info(`signed out (${revoked ? 'revoked' : 'revocation not confirmed'})`);
    }
    pushChatgptStatus();
  }
  return { ok: true, revoked, status: await chatgptStatus() };
}

/** Makes another account the active one. */
export async function switchAccount(accountId: string): Promise<ChatgptStatus> {
  const path = paths.chatgptAccountsPath();
  const active = await changeVault(path, (vault) => {
    if (accountIn(vault, accountId)) vault.activeId = accountId;
    return accountIn(vault, vault.activeId);
  });
  if (active) forgetRefusals(active.id);
  notifyTokenChange(path, active && isPlanEnabled(active) ? tokenOf(active) : null);
  pushChatgptStatus();
  return chatgptStatus();
}

export async function dismissWelcome(): Promise<ChatgptStatus> {
  await changeVault(paths.chatgptAccountsPath(), (vault) => {
    vault.welcomeSeen = true;
  });
  return chatgptStatus();
}

/** Allows the active account to try again after a refusal. */
export async function clearBlock(): Promise<ChatgptStatus> {
  const { activeId } = await readVault(paths.chatgptAccountsPath());
  if (activeId !== null) forgetRefusals(activeId);
  pushChatgptStatus();
  return chatgptStatus();
}

/** Rejects if a request of the active account would only be refused again. */
export async function assertUsable(): Promise<void> {
  const { activeId } = await readVault(paths.chatgptAccountsPath());
  if (activeId !== null) assertNotRefused(activeId);
}

/** Remembers an error that will repeat, and shows it in the status of the account. */
export function reportError(error: unknown, accountId: string): void {
  const code = codeOf(error) ?? '';
  if (!noteRefusal(accountId, code)) return;
  if (code === 'CHATGPT_USAGE_LIMIT') {
    log.info('usage limit reached; plan requests paused');
    setTimeout(pushChatgptStatus, USAGE_LIMIT_PROBE_MS).unref();
  } else {
    log.info(`refused: ${code}`);
  }
  pushChatgptStatus();
}
