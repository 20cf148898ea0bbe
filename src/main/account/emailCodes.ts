import type { EmailOtpType } from '@supabase/supabase-js';
import type { ResendResult, VerifyCodeResult } from '#shared/account';
import { msg } from '#shared/i18n/message';
import { getCurrentAuthState } from '../hosted/authState';
import {
  type AuthFailure,
  authCall,
  isNotStored,
  isRateLimited,
  notStored,
  refuse,
  unreachable,
} from './authCall';
import { MAIL_LINK_URL } from './mailLinks';
import { awaitsReset, expectReset, sendPasswordReset } from './passwords';

/** Network errors after which a request can't have arrived. */
const OFFLINE = /enotfound|eai_again|econnrefused|connect_timeout|unreach|enetdown/;

interface MailedCode {
  email: string;
  code: string;
}

/**
 * Signs in with a mailed code. It belongs to a sign-up, or to a password reset if the account
 * existed.
 */
export async function verifyEmailCode({ email, code }: MailedCode): Promise<VerifyCodeResult> {
  const token = code.replace(/\D/g, '');
  if (!token) return refuse('invalid_code', msg('Enter the code from your email.'));
  const tryAs = async (type: EmailOtpType) =>
    (await authCall((auth) => auth.verifyOtp({ email: email.trim(), token, type }))).failure;

  const asSignUp = await tryAs('signup');
  if (!asSignUp) return { ok: true, recovery: false };
  if (!isMismatch(asSignUp)) {
    // The code may have been used up: then only a password reset mails another one.
    if (!isRateLimited(asSignUp) && !OFFLINE.test(asSignUp.message)) expectReset(email.trim());
    return refusalOf(asSignUp);
  }
  const asRecovery = await tryAs('recovery');
  return asRecovery ? refusalOf(asRecovery) : { ok: true, recovery: true };
}

const isMismatch = (failure: AuthFailure): boolean =>
  !isRateLimited(failure) &&
  ([401, 403, 404].includes(failure.status ?? 0) ||
    /invalid|expired|not found/.test(failure.message));

function refusalOf(failure: AuthFailure): VerifyCodeResult {
  if (isNotStored(failure)) return notStored;
  if (isRateLimited(failure)) {
    return refuse('rate_limited', msg('Too many tries. Wait a minute, then enter the code again.'));
  }
  return isMismatch(failure)
    ? refuse('invalid_code', msg("That code didn't work. Check it, or send a new one."))
    : unreachable(failure, msg("Couldn't check that code. Check your connection and try again."));
}

/** Mails a new code, by default to the signed-in user. */
export async function resendVerification(address = ''): Promise<ResendResult> {
  const state = getCurrentAuthState();
  const email = address.trim() || (state.kind === 'signed_in' ? state.user.email : '');
  if (!email) return refuse('network', 'Not signed in');
  // For a confirmed address, the backend would accept `resend` but mail nothing.
  if (awaitsReset(email)) return resendReset(email);
  const { failure } = await authCall((auth) =>
    auth.resend({ type: 'signup', email, options: { emailRedirectTo: MAIL_LINK_URL } }),
  );
  if (!failure) return { ok: true };
  if (isRateLimited(failure)) {
    return refuse('rate_limited', msg('Hold on, wait a minute before requesting another code.'));
  }
  if (
    /already (been )?confirmed|already registered|email_already_confirmed/.test(failure.message)
  ) {
    return resendReset(email);
  }
  return refuse('network', msg("Couldn't resend the code."));
}

async function resendReset(email: string): Promise<ResendResult> {
  const reset = await sendPasswordReset({ email });
  return reset.ok || reset.code === 'oauth_only' ? { ok: true } : reset;
}
