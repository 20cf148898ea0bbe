import type { ChatgptLoginFailure } from '#shared/account';
import { isRecord } from '#shared/json';
import { hostedApiUrl } from '../../hosted/hosted';
import { logger } from '../../service/log';
import { request } from '../../service/request';

const TIMEOUT_MS = 20_000;

interface Answer {
  /** 0 if no answer came. */
  status: number;
  body: Record<string, unknown>;
}

/** Calls the hosted API, which verifies ChatGPT identities. Never rejects. */
export async function callChatgptAuth(
  route: 'nonce' | 'session' | 'verify' | 'resend' | 'link' | 'unlink',
  body: object = {},
  { accessToken, timeoutMs = TIMEOUT_MS }: { accessToken?: string; timeoutMs?: number } = {},
): Promise<Answer> {
  const url = `${hostedApiUrl().replace(/\/+$/, '')}/auth/chatgpt/${route}`;
  const pending = request(url, { accessToken, body, timeoutMs });
  const { status, json } = await pending.catch(() => ({ status: 0, json: null }));
  return { status, body: isRecord(json) ? json : {} };
}

export const fail = (reason: ChatgptLoginFailure, message: string) =>
  ({ ok: false, reason, message }) as const;

export type Failed = ReturnType<typeof fail>;

export const cancelled = fail('cancelled', 'Cancelled');
export const notSignedIn = fail('not_signed_in', 'Sign in to Kez first');

/** Returns why the hosted API refused. */
export function refusalOf({ status, body }: Answer): Failed {
  const { error, reason } = body;
  if (status === 0) return fail('network', 'Could not reach Kez');
  if (status === 429) return fail('rate_limited', 'Too many attempts. Try again later');
  if (status === 409) {
    return reason === 'linked_elsewhere'
      ? fail('linked_elsewhere', 'This ChatGPT account is linked to a different Kez account')
      : fail('account_conflict', 'That Kez account is linked to a different ChatGPT account');
  }
  if (status === 422 && error === 'chatgpt_no_email') {
    return fail('no_email', 'Your ChatGPT account has no email address');
  }
  if (status === 401 && error === 'chatgpt_token_invalid') {
    logger.warn(`chatgpt-login: proxy refused the ChatGPT ID token (${reason ?? 'no reason'})`);
    return fail('token_rejected', 'Kez could not verify the ChatGPT sign-in. Try again');
  }
  if (status === 401 && error === 'missing_jwt') return notSignedIn;
  if (status === 401 && (error === 'invalid_jwt' || error === 'expired_jwt')) {
    return fail('not_signed_in', 'Your Kez session expired. Sign in again');
  }
  if (status === 404) return fail('unavailable', 'ChatGPT sign-in is not available yet');
  logger.warn(`chatgpt-login: proxy answered ${status} ${error ?? ''}`);
  return fail('unavailable', 'ChatGPT sign-in is not available right now');
}
