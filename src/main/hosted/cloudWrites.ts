import { logger } from '../service/log';
import { getCurrentAuthState } from './authState';
import { getTosAcceptance } from './terms';

const TOS_CACHE_TTL_MS = 60_000;

let cached: { userId: string; accepted: boolean; at: number } | undefined;

/** Whether the signed-in user's data may be written to the cloud. Never rejects. */
export async function isCloudWriteAllowed(): Promise<boolean> {
  const reason = await refusalReason();
  if (reason) logger.info(`isCloudWriteAllowed: false (reason: ${reason})`);
  return !reason;
}

async function refusalReason(): Promise<string | undefined> {
  const state = getCurrentAuthState();
  if (state.kind !== 'signed_in') return 'not_signed_in';
  if (!state.user.emailVerified) return 'email_unverified';
  return (await hasAccepted(state.user.id)) ? undefined : 'tos_not_accepted';
}

async function hasAccepted(userId: string): Promise<boolean> {
  const at = Date.now();
  if (cached?.userId === userId && at - cached.at < TOS_CACHE_TTL_MS) return cached.accepted;
  const accepted = await getTosAcceptance(userId);
  if (accepted !== null) cached = { userId, accepted, at };
  return accepted === true;
}

/** Makes the next write check again whether the terms are accepted. */
export function invalidateTosCache(): void {
  cached = undefined;
}
