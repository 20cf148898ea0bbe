import { mkdir, rm } from 'node:fs/promises';
import type { UserProfile } from '#shared/ipc/companions';
import { validatePortrait } from '../companions/portraitCheck';
import { loadConfig, updateConfig } from '../config/store';
import { currentSession, getAuthedClient } from '../hosted/client';
import { withTimeout } from '../hosted/withTimeout';
import { pathsOf } from '../profile/paths';
import { getActiveScope } from '../profile/scope';
import { writeFileDurable } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';

/** The user's place among the portraits. Companions have theirs under their ids. */
const USER_SLOT = '_user';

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
  const known = handles.get(userId);
  if (known) return known;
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

/** Stores the user's picture as it is; the answer is what the settings call it. */
export async function applyUserProfilePicture(bytes: Uint8Array): Promise<string> {
  validatePortrait(bytes);
  const scope = getActiveScope();
  const { portraitPath, portraitsDir } = pathsOf(scope);
  const path = portraitPath(USER_SLOT);
  await mkdir(portraitsDir(), { recursive: true });
  await withFileLock(path, () => writeFileDurable(path, bytes));
  const profile_picture = `${USER_SLOT}.png`;
  await updateConfig((config) => ({ ...config, profile_picture }), { scope });
  return profile_picture;
}

export async function removeUserProfilePicture(): Promise<void> {
  const scope = getActiveScope();
  const path = pathsOf(scope).portraitPath(USER_SLOT);
  await withFileLock(path, () => rm(path, { force: true })).catch(() => {});
  await updateConfig((config) => ({ ...config, profile_picture: null }), { scope });
}
