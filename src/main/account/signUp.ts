import type { SignUpArgs, SignUpResult } from '#shared/account';
import { msg } from '#shared/i18n/message';
import { backendKey } from '../hosted/hosted';
import { callServerFunction } from '../hosted/serverFunction';
import { recordAcceptance } from '../hosted/terms';
import { logger } from '../service/log';
import {
  type AuthFailure,
  authCall,
  isNotKept,
  isRateLimited,
  isRegionBlocked,
  notKept,
  refuse,
  regionBlocked,
  tooMany,
  unreachable,
} from './authCall';
import { MAIL_LINK_URL } from './mailLinks';
import { forgetReset, sendPasswordReset } from './passwords';
import { checkSignupCooldown, recordSignupAttempt } from './signupCooldown';

const MIN_AGE = 13;
const GUARD_TIMEOUT_MS = 8000;
const GUARD_DEFAULT_WAIT_S = 60;

const awaitsCode: SignUpResult = { ok: true, requiresVerification: true };
const notNow = refuse('unavailable', msg("Kez can't create accounts right now. Try again later."));

let captchaToken: string | undefined;

/** The next sign-up shows the token of a solved challenge, once. */
export function setCaptchaToken(token: string | null): void {
  captchaToken = token || undefined;
}

function takeCaptchaToken(): string | undefined {
  const token = captchaToken;
  captchaToken = undefined;
  return token;
}

/**
 * Asks for an account, which a mailed code then opens. Who has one already gets the same answer and a
 * code as well, which leads to a new password: nobody learns whose address is taken.
 */
export async function signUpWithPassword(args: SignUpArgs): Promise<SignUpResult> {
  if (await isRegionBlocked()) return regionBlocked;
  if (ageOf(args) < MIN_AGE) {
    return refuse(
      'under_13',
      msg('Sorry, Kez accounts require you to be at least 13 years old. (COPPA compliance.)'),
    );
  }
  const ownWait = await checkSignupCooldown();
  if (ownWait > 0) return coolDown("You're creating accounts quickly.", ownWait);
  await recordSignupAttempt();
  const guardWait = await askSignupGuard();
  if (guardWait > 0) return coolDown('Too many sign-ups right now.', guardWait);

  const { email, password } = args;
  const { data, failure } = await authCall((auth) =>
    auth.signUp({
      email,
      password,
      options: { emailRedirectTo: MAIL_LINK_URL, captchaToken: takeCaptchaToken() },
    }),
  );
  if (failure && !/already|registered|exists/.test(failure.message)) return refusalOf(failure);
  if (!data?.user || data.user.identities?.length === 0) {
    const reset = await sendPasswordReset({ email });
    return reset.ok || reset.code === 'oauth_only' ? awaitsCode : likeAnyOther(reset.code);
  }
  forgetReset(email);
  await recordAcceptance(data.user.id).catch((error: Error) =>
    logger.warn(`signUpWithPassword: post-signup ToS record failed: ${error.message}`),
  );
  return { ok: true, requiresVerification: data.session === null };
}

/** Today, in whole years. */
function ageOf({ dobYear, dobMonth, dobDay }: SignUpArgs): number {
  const today = new Date();
  const month = today.getMonth() + 1;
  const isAhead = month < dobMonth || (month === dobMonth && today.getDate() < dobDay);
  return today.getFullYear() - dobYear - (isAhead ? 1 : 0);
}

function coolDown(why: string, retryAfterMs: number): SignUpResult {
  const seconds = Math.ceil(retryAfterMs / 1000);
  return {
    ...refuse('cooldown', `${why} Please wait ${seconds}s and try again.`),
    retryAfterMs,
  };
}

/** How many milliseconds the backend wants sign-ups from here to wait. None if it can't be asked. */
async function askSignupGuard(): Promise<number> {
  const answer = await callServerFunction('signup-guard', {
    headers: { apikey: backendKey() },
    body: {},
    timeoutMs: GUARD_TIMEOUT_MS,
  });
  if (answer.status === 0) {
    logger.warn(`signup-guard unreachable, failing open: ${answer.message}`);
  }
  if (answer.status !== 429) return 0;
  const inHeader = Number.parseInt(answer.headers?.get('retry-after') ?? '', 10);
  const seconds = inHeader || Number(answer.json?.retry_after_seconds) || GUARD_DEFAULT_WAIT_S;
  return seconds * 1000;
}

function refusalOf(failure: AuthFailure): SignUpResult {
  const { message, status } = failure;
  if (/password/.test(message) && /character|length|weak|short/.test(message)) {
    return refuse('weak_password', msg('Pick a password with at least 8 characters.'));
  }
  if (/email/.test(message) && /valid|format/.test(message)) {
    return refuse('invalid_email', msg("That doesn't look like an email address."));
  }
  if (isNotKept(failure)) return notKept;
  if (isRateLimited(failure)) return tooMany;
  if (status) return notNow;
  // After a silence, a code may have been mailed all the same.
  return /timed out/.test(message) ? awaitsCode : unreachable;
}

/** A code that can't be mailed to a taken address is refused in the words that a new one gets. */
const likeAnyOther = (code: 'rate_limited' | 'keychain_unavailable' | 'network'): SignUpResult =>
  ({ rate_limited: tooMany, keychain_unavailable: notKept, network: notNow })[code];
