import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { currentUserId } from '../../profile/scope';
import { logger } from '../../service/log';
import { listMyCharacters } from './characterRows';
import { ensureLocallyCached, listMerged } from './localCopies';
import { getStatus } from './syncQueue';
import { processNext, retry } from './syncWorker';

const { chars, sync } = IpcChannel;
handle(sync.status, [], () => getStatus());
handle(sync.retry, [IdSchema], (id) => retry(id));
handle(chars.listCloud, [], listCloud);
handle(chars.openPrepare, [IdSchema], (id) => {
  // What waits for a connection may have one by now.
  void processNext().catch(() => {});
  return ensureLocallyCached(id);
});
handle(chars.listMerged, [], listMerged);

/** The companions that the account has in the cloud. */
async function listCloud(): Promise<{ ids: string[]; ok: boolean }> {
  const account = currentUserId();
  try {
    const rows = account ? await listMyCharacters(account) : [];
    return { ids: rows.map(({ id }) => id), ok: true };
  } catch (error) {
    logger.warn(`chars.listCloud failed: ${(error as Error).message}`);
    return { ids: [], ok: false };
  }
}
