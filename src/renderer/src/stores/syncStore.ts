import type { SyncStatus } from '#shared/account';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

/** The state of the companions' uploads to the user's account. */
export const useSyncStore = profileStore<SyncStatus>({
  pending: 0,
  pendingByUuid: {},
  becoming: {},
});

const adopt = ({ pending, pendingByUuid, becoming }: SyncStatus) =>
  useSyncStore.setState({ pending, pendingByUuid, becoming });

follow(kez.onSyncStatusUpdate, kez.syncStatus, adopt);

/** Reads the state right after a change, without waiting for the next push. */
export const refreshSync = () => inProfile(kez.syncStatus()).then(adopt, () => {});

/** Retries an upload that was given up. The result shows in the state. */
export async function retrySync(characterId: string): Promise<void> {
  await kez.syncRetry(characterId).catch(() => {});
  await refreshSync();
}
