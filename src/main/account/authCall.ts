import type { SupabaseClient } from '@supabase/supabase-js';
import type { Refusal } from '#shared/account';
import { codeOf } from '#shared/codedError';
import { msg } from '#shared/i18n/message';
import { getClient } from '../hosted/client';
import { getRegionStatus } from '../hosted/region';
import { unreachedCode } from '../service/reach';

/** Why a request to the auth service failed. */
export interface AuthFailure {
  /** In lower case, since the service's spelling varies between versions. */
  message: string;
  status?: number;
  code?: string;
}

interface Answer {
  data?: unknown;
  error: AuthFailure | null;
}

type Outcome<A extends Answer> =
  | { data: Extract<A, { error: null }>['data']; failure: null }
  | { data: null; failure: AuthFailure };

/** Calls the auth service. Never rejects. */
export async function authCall<A extends Answer>(
  call: (auth: SupabaseClient['auth']) => Promise<A>,
): Promise<Outcome<A>> {
  try {
    const { data, error } = await call((await getClient()).auth);
    return error ? { data: null, failure: toFailure(error) } : { data, failure: null };
  } catch (error) {
    return { data: null, failure: toFailure(error as Error) };
  }
}

const toFailure = (error: Error | AuthFailure): AuthFailure => ({
  message: error.message.toLowerCase(),
  status: 'status' in error ? error.status : undefined,
  code: codeOf(error),
});

export const isRateLimited = ({ status, message }: AuthFailure): boolean =>
  status === 429 || /rate.limit|too many/.test(message);

export const refuse = <Code extends string>(code: Code, message: string) =>
  ({ ok: false, code, message }) satisfies Refusal<Code>;

/** Whether the sign-in worked, but the session couldn't be stored safely. */
export const isNotStored = ({ code }: AuthFailure): boolean => code === 'SESSION_UNAVAILABLE';

export const notStored = refuse(
  'keychain_unavailable',
  msg(
    "Your system's password store is locked, so Kez can't keep your sign-in. Unlock it and try again.",
  ),
);

export const tooMany = refuse('rate_limited', msg('Hold on a moment, too many attempts.'));

/**
 * The refusal for a server that didn't answer, or a full disk that can't store the session.
 * `hosted/client.ts` puts the code in the message.
 */
export function unreachable(
  { message, code: ownCode }: AuthFailure,
  text: string = msg("Couldn't reach Kez's sign-in server. Check your connection and try again."),
) {
  if (ownCode === 'ENOSPC') return refuse('network', ownCode);
  const code = unreachedCode({ code: /\((\w+)\)/.exec(message)?.[1] });
  return refuse('network', code && code !== 'OUT_OF_REACH' ? code : text);
}

export const regionBlocked = refuse(
  'region_blocked',
  msg('Our servers do not currently support your region. Please continue with local mode.'),
);

export const isRegionBlocked = async (): Promise<boolean> => (await getRegionStatus()).blocked;
