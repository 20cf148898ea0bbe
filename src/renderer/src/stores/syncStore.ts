import type { SyncStatus } from '#shared/account';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

/** How the uploads of companions to the user's account go. */
export const useSyncStore = profileStore<SyncStatus>({
  pending: 0,
  pendingByUuid: {},
  becoming: {},
});

const adopt = ({ pending, pendingByUuid, becoming }: SyncStatus) =>
  useSyncStore.setState({ pending, pendingByUuid, becoming });

follow(kez.onSyncStatusUpdate, kez.syncStatus, adopt);

/** Asks how they go right after a change, before the next push tells. */
export const refreshSync = () => inProfile(kez.syncStatus()).then(adopt, () => {});

/** Tries an upload again that had been given up. Its state tells what becomes of it. */
export async function retrySync(characterId: string): Promise<void> {
  await kez.syncRetry(characterId).catch(() => {});
  await refreshSync();
}
