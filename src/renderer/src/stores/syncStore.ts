import type { SyncStatus } from '#shared/account';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { profileStore } from '../link/profileStore';

/** How the uploads of companions to the user's account go. */
export const useSyncStore = profileStore<SyncStatus>({ pending: 0, pendingByUuid: {} });

const adopt = ({ pending, pendingByUuid }: SyncStatus) =>
  useSyncStore.setState({ pending, pendingByUuid });

follow(kez.onSyncStatusUpdate, kez.syncStatus, adopt);

/** Tries an upload again that had been given up. */
export async function retrySync(characterId: string): Promise<void> {
  await kez.syncRetry(characterId);
  await kez.syncStatus().then(adopt, () => {});
}
