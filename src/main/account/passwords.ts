import type { PasswordResetResult, UpdatePasswordResult } from '#shared/account';
import { FAILURE_TEXTS, failureText } from '#shared/failureTexts';
import { msg } from '#shared/i18n/message';
import { getCurrentAuthState } from '../hosted/authState';
import { getClient } from '../hosted/client';
import { logger } from '../service/log';
import { authCall, isNotStored, isRateLimited, notStored, refuse, unreachable } from './authCall';
import { MAIL_LINK_URL } from './mailLinks';

const LOOKUP_TIMEOUT_MS = 8000;

/** The addresses whose next code resets the password. */
const resetting = new Set<string>();

export const expectReset = (email: string) => resetting.add(email.toLowerCase());

export const awaitsReset = (email: string): boolean => resetting.has(email.toLowerCase());

export const forgetReset = (email: string) => resetting.delete(email.toLowerCase());

/** Mails a code and a link to reset the password. */
export async function sendPasswordReset({
  email,
}: {
  email: string;
}): Promise<PasswordResetResult> {
  const providers = await identityProvidersOf(email);
  if (providers.length > 0 && !providers.includes('email')) {
    const provider = nameOf(providers.includes('google') ? 'google' : (providers[0] ?? ''));
    return {
      ...refuse('oauth_only', failureText(FAILURE_TEXTS.noPassword, { provider })),
      provider,
    };
  }
  expectReset(email);
  const { failure } = await authCall((auth) =>
    auth.resetPasswordForEmail(email, { redirectTo: MAIL_LINK_URL }),
  );
  if (!failure) return { ok: true };
  if (isNotStored(failure)) return notStored;
  return isRateLimited(failure)
    ? refuse('rate_limited', msg('Hold on, wait a minute before requesting another reset link.'))
    : unreachable(
        failure,
        msg("Couldn't send the reset email. Check your connection and try again."),
      );
}

/**
 * Returns the sign-in methods of the account with this address. Empty if there is none, or if that
 * can't be read.
 */
async function identityProvidersOf(email: string): Promise<string[]> {
  try {
    const { data } = await (await getClient())
      .rpc('account_identity_providers', { p_email: email })
      .abortSignal(AbortSignal.timeout(LOOKUP_TIMEOUT_MS));
    return Array.isArray(data) ? data.filter((name) => typeof name === 'string') : [];
  } catch (error) {
    logger.warn(`account_identity_providers lookup failed: ${(error as Error).message}`);
    return [];
  }
}

const nameOf = (provider: string) => provider.charAt(0).toUpperCase() + provider.slice(1);

/** Changes the password of the signed-in account. */
export async function updatePassword({
  password,
}: {
  password: string;
}): Promise<UpdatePasswordResult> {
  if (getCurrentAuthState().kind === 'local') {
    return refuse(
      'not_signed_in',
      msg('Your reset link expired. Request a new one from the sign-in screen.'),
    );
  }
  const { failure } = await authCall((auth) => auth.updateUser({ password }));
  // Entering the old password again counts as a success.
  if (!failure || failure.code === 'same_password') return { ok: true };
  return /weak|at least|characters/.test(failure.message)
    ? refuse('weak_password', msg('Password must be at least 8 characters.'))
    : refuse('network', msg("Couldn't update your password. Try again."));
}
