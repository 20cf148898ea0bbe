import { logger } from '../service/log';
import { currentSession, getAuthedClient, getClient } from './client';
import { withTimeout } from './withTimeout';

/**
 * Stores the user's preferred name if `expectedUserId` is signed in. Returns whether it was stored.
 * `changedAt` is when the user chose it.
 */
export async function upsertMyProfile(
  preferredName: string,
  changedAt: string,
  expectedUserId: string | null,
): Promise<boolean> {
  const preferred_name = preferredName.trim();
  const ownTable = preferred_name && expectedUserId && (await ownProfiles(expectedUserId));
  if (!ownTable) return false;
  const { userId, table } = ownTable;
  const row = { user_id: userId, preferred_name, updated_at: changedAt };
  const { error } = await withTimeout(`upsertProfile ${userId}`, (signal) =>
    table.upsert(row).abortSignal(signal),
  );
  if (error) throw new Error(`profile upsert failed: ${error.message}`);
  return true;
}

/**
 * Returns the signed-in user, with `name: null` if no name is set. Returns `null` if that can't be
 * read.
 */
export async function fetchMyProfile(
  expectedUserId?: string,
): Promise<{ userId: string; name: string | null; changedAt: string } | null> {
  try {
    const ownTable = await ownProfiles(expectedUserId);
    if (!ownTable) return null;
    const { userId, table } = ownTable;
    const { data, error } = await withTimeout(`fetchProfile ${userId}`, (signal) =>
      table
        .select('preferred_name, updated_at')
        .eq('user_id', userId)
        .limit(1)
        .retry(false)
        .abortSignal(signal),
    );
    return error
      ? null
      : { userId, name: nameIn(data[0]), changedAt: String(data[0]?.updated_at ?? '') };
  } catch {
    return null;
  }
}

/** Returns the names of other users. Unknown ones are missing. */
export async function getProfileNames(userIds: readonly string[]): Promise<Map<string, string>> {
  const names = new Map<string, string>();
  const wanted = [...new Set(userIds)].filter(Boolean);
  if (wanted.length === 0) return names;
  try {
    const client = await getClient();
    const { data, error } = await withTimeout('names', (signal) =>
      client
        .from('profiles')
        .select('user_id, preferred_name')
        .in('user_id', wanted)
        .abortSignal(signal),
    );
    if (error) logger.warn(`getProfileNames failed: ${error.message}`);
    for (const row of data ?? []) {
      const name = nameIn(row);
      if (name) names.set(row.user_id, name);
    }
  } catch (error) {
    logger.warn(`getProfileNames threw: ${(error as Error).message}`);
  }
  return names;
}

/** Returns the table of names, or `null` if another account than expected is signed in. */
async function ownProfiles(expectedUserId?: string) {
  const session = await currentSession();
  if (!session) return null;
  const { userId, accessToken } = session;
  if (expectedUserId && expectedUserId.toLowerCase() !== userId) {
    logger.info('profile name read skipped: the auth session is for another account');
    return null;
  }
  return { userId, table: (await getAuthedClient(accessToken)).from('profiles') };
}

const nameIn = (row?: { preferred_name: unknown }): string | null =>
  typeof row?.preferred_name === 'string' ? row.preferred_name.trim() || null : null;
