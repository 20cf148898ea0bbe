import { IpcChannel } from '#shared/ipc/contract';
import { onConfigChanged } from '../../config/store';
import { currentUserId } from '../../profile/scope';
import { logger } from '../../service/log';
import { pushToAll } from '../../windows/push';
import { cacheMyCloudCharacters } from './localCopies';
import { syncLibraryRoster } from './roster';
import { getStatus, subscribeStatusChange } from './syncQueue';
import { startSync } from './syncWorker';

/** Starts to keep the open profile and the cloud in sync. */
export function followCompanions(): void {
  subscribeStatusChange(pushStatus);
  onConfigChanged(['added_default_ids', 'added_world_ids'], () => {
    void syncLibraryRoster('library-changed');
  });
  startSync();
  void cacheMyCloudCharacters(currentUserId());
}

function pushStatus(): void {
  getStatus().then(
    ({ failed, ...status }) => pushToAll(IpcChannel.sync.statusUpdate, status),
    (error: Error) => logger.warn(`sync status broadcast failed: ${error.message}`),
  );
}
