import { setTimeout as sleep } from 'node:timers/promises';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { limitedFetch } from '../../models/http';
import { chatgptApi, type Endpoints } from './endpoints';

const TOKEN_TIMEOUT_MS = 15_000;
const REVOKE_TIMEOUT_MS = 10_000;
const REVOKE_PAUSES_MS = [500, 1000];

const text = z.string().min(1);

const TokenSetSchema = z.object({
  access_token: text,
  refresh_token: text.nullable().catch(null),
  id_token: text.nullable().catch(null),
  token_type: text.catch('Bearer'),
  /** In seconds. */
  expires_in: z.coerce.number().positive().catch(3600),
  scope: z
    .string()
    .catch('')
    .transform((scope) => scope.split(/\s+/).filter(Boolean)),
  /** In milliseconds since 1970. */
  earliest_refresh_at: z.unknown().optional().transform(toMilliseconds),
});

export type TokenSet = z.infer<typeof TokenSetSchema>;

/** Reads a time that is given in seconds, in milliseconds or as a date. */
function toMilliseconds(value: unknown): number | null {
  const isText = typeof value === 'string' && value.trim() !== '';
  const number = typeof value === 'number' || isText ? Number(value) : Number.NaN;
  if (Number.isFinite(number)) return number < 1e12 ? number * 1000 : number;
  return (isText && Date.parse(value)) || null;
}

/** Why the issuer gave no tokens. */
export class OAuthError extends CodedError {
  constructor(
    /** The issuer's error code, or `null` if it gave none. */
    readonly oauthError: string | null,
    /** `null` if the issuer couldn't be reached. */
    readonly httpStatus: number | null,
  ) {
    super(
      httpStatus === null ? 'CHATGPT_OAUTH_NETWORK' : 'CHATGPT_OAUTH_ERROR',
      httpStatus === null
        ? 'could not reach the ChatGPT sign-in server'
        : `${oauthError ?? 'unknown_error'} (HTTP ${httpStatus})`,
    );
  }
}

const DEAD_TOKEN = new Set([
  'invalid_grant',
  'invalid_refresh_token',
  'token_expired',
  'refresh_token_expired',
  'refresh_token_invalidated',
  'refresh_token_reused',
]);

/** Whether a refresh token will never work again. */
export const isTerminalRefreshError = (error: unknown): boolean =>
  error instanceof OAuthError && DEAD_TOKEN.has(error.oauthError ?? '');

interface Exchange {
  clientId: string;
  code: string;
  verifier: string;
  redirectUri: string;
}

export const exchangeCode = (
  { token }: Endpoints,
  { clientId, code, verifier, redirectUri }: Exchange,
): Promise<TokenSet> =>
  askForTokens(token, {
    grant_type: 'authorization_code',
    client_id: clientId,
    code,
    code_verifier: verifier,
    redirect_uri: redirectUri,
  });

export const refreshTokens = (
  { token }: Endpoints,
  clientId: string,
  refreshToken: string,
): Promise<TokenSet> =>
  askForTokens(token, {
    grant_type: 'refresh_token',
    client_id: clientId,
    refresh_token: refreshToken,
  });

async function askForTokens(endpoint: string, form: Record<string, string>): Promise<TokenSet> {
  const { status, ok, body } = await postForm(
    endpoint,
    { ...form, resource: chatgptApi() },
    TOKEN_TIMEOUT_MS,
  ).catch(() => {
    throw new OAuthError(null, null);
  });
  const answer = parseObjectText(body) ?? {};
  if (!ok) throw new OAuthError(errorCode(answer.error), status);
  const { data } = TokenSetSchema.safeParse(answer);
  if (!data) throw new OAuthError('invalid_token_response', status);
  return data;
}

/** Returns the issuer's error code. Longer texts are left out, since they could quote a token. */
function errorCode(error: unknown): string | null {
  const code = (error as { code?: unknown } | null)?.code ?? error;
  return typeof code === 'string' && /^[a-z_]{1,48}$/.test(code) ? code : null;
}

async function postForm(endpoint: string, form: Record<string, string>, timeoutMs: number) {
  const response = await limitedFetch(endpoint, {
    method: 'POST',
    headers: {
      'content-type': 'application/x-www-form-urlencoded',
      accept: 'application/json',
    },
    body: new URLSearchParams(form).toString(),
    signal: AbortSignal.timeout(timeoutMs),
  });
  return { status: response.status, ok: response.ok, body: await response.text() };
}

/** Revokes a refresh token. Resolves to whether the issuer confirmed it. Never rejects. */
export async function revokeRefreshToken(
  { revocation }: Endpoints,
  clientId: string,
  refreshToken: string,
  pausesMs = REVOKE_PAUSES_MS,
): Promise<boolean> {
  if (!revocation) return false;
  const form = { token: refreshToken, token_type_hint: 'refresh_token', client_id: clientId };
  for (const pauseMs of [...pausesMs, null]) {
    const { status } = await postForm(revocation, form, REVOKE_TIMEOUT_MS).catch(() => ({
      status: 500,
    }));
    if (status < 500) return status === 200;
    if (pauseMs !== null) await sleep(pauseMs);
  }
  return false;
}
