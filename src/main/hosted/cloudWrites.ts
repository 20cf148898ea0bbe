import { logger } from '../service/log';
import { getCurrentAuthState } from './authState';
import { getTosAcceptance } from './terms';

const TOS_CACHE_TTL_MS = 60_000;

let cached: { userId: string; accepted: boolean; at: number } | undefined;
let invalidations = 0;

/** Whether the signed-in user's data may be written to the cloud. Never rejects. */
export const isCloudWriteAllowed = async (): Promise<boolean> => (await mayWriteToCloud()) === true;

/** Returns `null` if that is unknown, such as without a connection. Never rejects. */
export async function mayWriteToCloud(): Promise<boolean | null> {
  const state = getCurrentAuthState();
  if (state.kind !== 'signed_in') return refuse('not_signed_in');
  if (!state.user.emailVerified) return refuse('email_unverified');
  const hasAccepted = await readAcceptance(state.user.id);
  if (!hasAccepted) refuse('tos_not_accepted');
  return hasAccepted;
}

function refuse(reason: string): false {
  logger.info(`isCloudWriteAllowed: false (reason: ${reason})`);
  return false;
}

async function readAcceptance(userId: string): Promise<boolean | null> {
  const at = Date.now();
  if (cached?.userId === userId && at - cached.at < TOS_CACHE_TTL_MS) return cached.accepted;
  const before = invalidations;
  const accepted = await getTosAcceptance(userId, { retry: false });
  // The user accepted the terms during the request, so its answer may be outdated.
  if (invalidations !== before) return readAcceptance(userId);
  if (accepted !== null) cached = { userId, accepted, at };
  return accepted;
}

/** Makes the next write check again whether the terms are accepted. */
export function invalidateTosCache(): void {
  cached = undefined;
  invalidations++;
}
