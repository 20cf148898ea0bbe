import { z } from 'zod';
import { chatgptIssuer } from '../catalogue';
import { CHATGPT_PLAN_SCOPE } from './endpoints';
import type { TokenSet } from './tokens';

const text = z.string().min(1);
const textOrNull = text.nullable().catch(null);
const numberOrNull = z.number().nullable().catch(null);

/** What is kept of an account, signed in or not. */
export const AccountSchema = z
  .object({
    id: text.optional().catch(undefined),
    email: textOrNull,
    issuer: text.catch(chatgptIssuer),
    subject: text,
    /** The issuer's name for this installation. It differs from account to account. */
    client_id: text,
    ext_agent_host_id: text.catch(''),
    id_token: textOrNull,
    access_token: textOrNull,
    refresh_token: textOrNull,
    token_type: text.catch('Bearer'),
    expires_in: z.number().catch(3600),
    expires_at: numberOrNull,
    /** Before this, only a token that has expired may be renewed. */
    earliest_refresh_at: numberOrNull,
    scopes: z
      .array(z.unknown())
      .catch([])
      .transform((scopes) => scopes.filter((scope) => typeof scope === 'string')),
    saved_at: text.catch(new Date(0).toISOString()),
  })
  .transform((account) => ({ ...account, id: account.id ?? accountIdOf(account) }));

export type StoredAccount = z.infer<typeof AccountSchema>;

export const accountIdOf = ({ client_id, subject }: { client_id: string; subject: string }) =>
  `${client_id}:${subject}`;

export interface AccessToken {
  token: string;
  /** In milliseconds since 1970. */
  expiresAt: number | null;
  accountId: string;
}

/** Returns the token for an account's requests, or `null` if it is signed out. */
export const tokenOf = (account?: StoredAccount): AccessToken | null =>
  account?.access_token && account.refresh_token
    ? { token: account.access_token, expiresAt: account.expires_at, accountId: account.id }
    : null;

export const isPlanEnabled = ({ scopes }: StoredAccount): boolean =>
  scopes.includes(CHATGPT_PLAN_SCOPE);

export function applyTokens(account: StoredAccount, tokens: TokenSet, receivedAt: number): void {
  account.access_token = tokens.access_token;
  account.refresh_token = tokens.refresh_token ?? account.refresh_token;
  account.id_token = tokens.id_token ?? account.id_token;
  account.token_type = tokens.token_type;
  account.expires_in = tokens.expires_in;
  account.expires_at = receivedAt + tokens.expires_in * 1000;
  account.earliest_refresh_at = tokens.earliest_refresh_at;
  if (tokens.scope.length > 0) account.scopes = tokens.scope;
  account.saved_at = new Date().toISOString();
}

/** Signs an account out. Its ID token stays, so that the issuer knows who signs in again. */
export function clearTokens(account: StoredAccount): void {
  account.access_token = null;
  account.refresh_token = null;
  account.expires_at = null;
  account.earliest_refresh_at = null;
  account.saved_at = new Date().toISOString();
}
