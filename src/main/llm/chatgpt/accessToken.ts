import { ChatgptError } from '../../models/chatgpt/errors';
import { trackScopedWrite } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { Listeners } from '../../service/listeners';
import { loggerFor } from '../../service/log';
import {
  type AccessToken,
  applyTokens,
  clearTokens,
  isPlanEnabled,
  type StoredAccount,
  tokenOf,
} from './accounts';
import { discoverEndpoints } from './endpoints';
import { pushChatgptStatus } from './status';
import {
  isTerminalRefreshError,
  OAuthError,
  refreshTokens,
  revokeRefreshToken,
  type TokenSet,
} from './tokens';
import { accountIn, changeVault, readVault } from './vault';

const log = loggerFor('chatgpt');
const REFRESH_MARGIN_MS = 5 * 60_000;

const changed = new Listeners<AccessToken | null>('ChatGPT token');

/** Notifies `listener` of the active account's new tokens, and of `null` after the last. */
export const onChatgptToken = (listener: (token: AccessToken | null) => void) =>
  changed.add(listener);

const signedOut = (cause: string) =>
  new ChatgptError('CHATGPT_SIGNED_OUT', `${cause}. Sign in with ChatGPT again in Playtime.`);

const isExpired = ({ expires_at }: StoredAccount) => (expires_at ?? 0) <= Date.now();

function needsRefresh(account: StoredAccount, refused?: string): boolean {
  if (isExpired(account)) return true;
  const now = Date.now();
  const isDue =
    account.access_token === refused || (account.expires_at ?? 0) - now < REFRESH_MARGIN_MS;
  return isDue && now >= (account.earliest_refresh_at ?? 0);
}

/** The running renewals by account. Callers share them. */
const refreshes = new Map<string, Promise<AccessToken>>();

/** Returns a token of the active account, renewed if it expires soon or was `refused`. */
export async function getAccessToken({ refused }: { refused?: string } = {}): Promise<AccessToken> {
  const path = paths.chatgptAccountsPath();
  const vault = await readVault(path);
  const account = accountIn(vault, vault.activeId);
  if (!account) throw signedOut('not signed in with ChatGPT');
  const token = tokenOf(account);
  if (!token) throw signedOut('the ChatGPT sign-in ended');
  if (!isPlanEnabled(account)) {
    throw new ChatgptError(
      'CHATGPT_PLAN_DISABLED',
      'ChatGPT plan usage was not allowed at sign-in. Enable it in Playtime, or use an API key',
    );
  }
  if (!needsRefresh(account, refused)) return token;

  const running = refreshes.get(account.id);
  if (running) return running;
  // A quit waits for this: the issuer voids the old tokens before we have stored the new ones.
  const refresh = trackScopedWrite(renew(path, account.id, refused)).finally(() =>
    refreshes.delete(account.id),
  );
  refreshes.set(account.id, refresh);
  return refresh;
}

/** Settles when no renewal of an account's tokens is under way. */
export const refreshOf = async (accountId: string): Promise<unknown> => refreshes.get(accountId);

/** Renews an account's tokens in the profile where this began, even if another has opened since. */
async function renew(path: string, id: string, refused?: string): Promise<AccessToken> {
  // Another renewal, or a sign-out, may have ended since the caller looked.
  const account = accountIn(await readVault(path), id);
  const old = tokenOf(account);
  if (!old || !account?.refresh_token) throw signedOut('the ChatGPT sign-in ended');
  if (!needsRefresh(account, refused)) return old;

  const { client_id, refresh_token: usedToken } = account;
  const endpoints = await discoverEndpoints();
  let tokens: TokenSet;
  try {
    tokens = await refreshTokens(endpoints, client_id, usedToken);
  } catch (error) {
    if (isTerminalRefreshError(error)) return endSignIn(path, id, usedToken, error as OAuthError);
    if (error instanceof OAuthError && error.oauthError === 'invalid_client') {
      throw signedOut('the ChatGPT app registration was not accepted (invalid_client)');
    }
    const current = accountIn(await readVault(path), id);
    const token = tokenOf(current);
    if (current && token && !isExpired(current)) return token;
    throw new ChatgptError(
      'CHATGPT_UNAVAILABLE',
      'could not refresh the ChatGPT sign-in, try again shortly',
    );
  }

  const receivedAt = Date.now();
  const { current, isFresh, isActive } = await changeVault(
    path,
    (vault) => {
      const current = accountIn(vault, id);
      const isFresh = current?.refresh_token === usedToken;
      if (current && isFresh) applyTokens(current, tokens, receivedAt);
      return { current, isFresh, isActive: vault.activeId === id };
    },
    { keepUnsaved: true },
  );
  const token = tokenOf(current);
  if (!isFresh) {
    log.info('refresh result discarded (signed out or re-signed in meanwhile)');
    const orphan = token ? null : tokens.refresh_token;
    if (orphan) await revokeRefreshToken(endpoints, client_id, orphan);
  }
  if (!token) {
    throw signedOut(current ? 'the ChatGPT sign-in ended' : 'the ChatGPT account was removed');
  }
  if (isFresh && isActive) notifyTokenChange(path, token);
  return token;
}

/** Signs out an account whose refresh token has become invalid, unless it has a newer one. */
async function endSignIn(
  path: string,
  id: string,
  usedToken: string,
  { oauthError }: OAuthError,
): Promise<AccessToken> {
  const { current, cleared, isActive } = await changeVault(path, (vault) => {
    const current = accountIn(vault, id);
    const cleared = current?.refresh_token === usedToken;
    if (current && cleared) clearTokens(current);
    return { current, cleared, isActive: vault.activeId === id };
  });
  log.info(`refresh rejected (${oauthError})${cleared ? '; token set cleared' : ''}`);
  if (cleared && isActive) notifyTokenChange(path, null);
  if (cleared) pushChatgptStatus();
  const token = tokenOf(current);
  if (!token) throw signedOut('the ChatGPT session expired');
  return token;
}

/** Notifies the listeners of a token, unless its profile has closed. */
export function notifyTokenChange(path: string, token: AccessToken | null): void {
  if (path === paths.chatgptAccountsPath()) changed.notify(token);
}
