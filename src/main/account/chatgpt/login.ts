import type { ChatgptLoginResult, ChatgptResendResult, EmailCodeReason } from '#shared/account';
import type { ChatgptSignInResult } from '#shared/chatgpt';
import { textOf } from '#shared/json';
import type { ChatgptLogin } from '../../llm/chatgpt/authorizeInBrowser';
import { discardLogin } from '../../llm/chatgpt/signIn';
import { currentUserId } from '../../profile/scope';
import { logger } from '../../service/log';
import { authCall, isNotStored, isRegionBlocked, notStored, regionBlocked } from '../authCall';
import { profileFollowed } from '../following';
import { awaitCode, beginAttempt, dropCode, isLatest, pendingCode, takeCode } from './attempt';
import { signInInBrowser } from './browserSignIn';
import { keepAccount } from './plan';
import { rememberLogin } from './registration';
import { callChatgptAuth, cancelled, fail, refusalOf } from './service';

const CODE_REASONS: EmailCodeReason[] = ['existing_account', 'new_device', 'unverified_email'];
const expired = fail('code_expired', 'That code expired. Start again');

/** Signs in to Kez with a ChatGPT account. */
export async function loginWithChatgpt(): Promise<ChatgptLoginResult> {
  const isCurrent = beginAttempt();
  if (await isRegionBlocked()) return fail('region_blocked', regionBlocked.message);
  const signedIn = await signInInBrowser({ isCurrent });
  if ('failed' in signedIn) return signedIn.failed;
  const { login } = signedIn;
  const answer = await callChatgptAuth('session', {
    id_token: login.tokens.id_token,
    client_id: login.clientId,
  });
  return settle(answer, login, isCurrent);
}

/** Confirms a sign-in with the mailed code. The user can try again after a wrong one. */
export async function verifyLoginCode(code: string): Promise<ChatgptLoginResult> {
  const pending = pendingCode();
  if (!pending) return expired;
  const isCurrent = isLatest();
  const { ticket, login } = pending;
  const answer = await callChatgptAuth('verify', { ticket, code: code.replace(/\s/g, '') });
  if (pendingCode() !== pending) return cancelled;
  const { status, body } = answer;
  if (status === 401 && body.error === 'invalid_code') {
    return fail('invalid_code', 'That code is not right');
  }
  if (status === 401 && body.error === 'ticket_invalid') {
    dropCode();
    return fail('code_expired', 'That code expired or had too many tries. Start again');
  }
  if (status === 200 && body.status === 'session') {
    takeCode();
    return settle(answer, login, isCurrent);
  }
  if (status !== 0 && status !== 429 && status < 500) dropCode();
  return refusalOf(answer);
}

export async function resendLoginCode(): Promise<ChatgptResendResult> {
  const pending = pendingCode();
  if (!pending) return expired;
  const answer = await callChatgptAuth('resend', { ticket: pending.ticket });
  if (answer.status === 200) return { ok: true };
  if (answer.status !== 401) return refusalOf(answer);
  if (pendingCode() === pending) dropCode();
  return expired;
}

async function settle(
  answer: Awaited<ReturnType<typeof callChatgptAuth>>,
  login: ChatgptLogin,
  isCurrent: () => boolean,
): Promise<ChatgptLoginResult> {
  const { status, body } = answer;
  let result: ChatgptLoginResult;
  if (!isCurrent()) {
    result = cancelled;
  } else if (status === 200 && body.status === 'session') {
    result = await openSession(body, login);
  } else if (status === 200 && body.status === 'email_code' && typeof body.ticket === 'string') {
    awaitCode({ ticket: body.ticket, login });
    const reason = CODE_REASONS.find((known) => known === body.reason) ?? 'new_device';
    const emailHint = textOf(body.email_hint);
    return { ok: true, kind: 'email_code', emailHint, reason };
  } else {
    result = refusalOf(answer);
  }
  if (!result.ok) void discardLogin(login);
  return result;
}

async function openSession(
  { session, created }: Record<string, unknown>,
  login: ChatgptLogin,
): Promise<ChatgptLoginResult> {
  const { access_token, refresh_token } = (session ?? {}) as Record<string, unknown>;
  if (typeof access_token !== 'string' || typeof refresh_token !== 'string') {
    return fail('unavailable', 'Kez sent an incomplete session');
  }
  const { data, failure } = await authCall((auth) =>
    auth.setSession({ access_token, refresh_token }),
  );
  if (failure || !data.user) {
    logger.warn(`chatgpt-login: setSession failed: ${failure?.message ?? 'no user'}`);
    const isLocked = failure && isNotStored(failure);
    return fail('sign_in_failed', isLocked ? notStored.message : 'Could not start the Kez session');
  }
  const planEnabled = await keepLogin(login, data.user.id);
  const who = created === true ? 'new account' : 'existing account';
  logger.info(`chatgpt-login: signed in (${who}, plan ${planEnabled ? 'enabled' : 'not enabled'})`);
  return { ok: true, kind: 'signed_in', created: created === true, planEnabled };
}

/** Also lets companions use the ChatGPT account, but only in this user's profile. */
async function keepLogin(login: ChatgptLogin, userId: string): Promise<boolean> {
  await profileFollowed();
  let adopted: ChatgptSignInResult | undefined;
  if (currentUserId() === userId.toLowerCase()) {
    adopted = await keepAccount(login, { isOffered: true });
  } else {
    logger.warn('chatgpt-login: profile switch did not complete');
    void discardLogin(login);
  }
  await rememberLogin(login, userId);
  return adopted?.ok === true && adopted.planEnabled;
}
