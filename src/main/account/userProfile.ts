import type { UserProfile } from '#shared/ipc/companions';
import { loadConfig } from '../config/store';
import { currentSession, getAuthedClient } from '../hosted/client';
import { withTimeout } from '../hosted/withTimeout';

const handles = new Map<string, string>();

export async function getUserProfile(): Promise<UserProfile> {
  const [{ profile_picture, preferred_name }, handle] = await Promise.all([
    loadConfig(),
    readHandle().catch(() => null),
  ]);
  return { profilePicture: profile_picture ?? null, preferredName: preferred_name, handle };
}

async function readHandle(): Promise<string | null> {
  const session = await currentSession();
  if (!session) return null;
  const { userId, accessToken } = session;
  const cached = handles.get(userId);
  if (cached) return cached;
  const client = await getAuthedClient(accessToken);
  const { data } = await withTimeout('handle', (signal) =>
    client
      .from('profiles')
      .select('handle')
      .eq('user_id', userId)
      .limit(1)
      .retry(false)
      .abortSignal(signal),
  );
  const handle: unknown = data?.[0]?.handle;
  if (typeof handle !== 'string' || !handle) return null;
  handles.set(userId, handle);
  return handle;
}
