import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { ensureLocallyCached } from './localCopies';
import { getStatus } from './syncQueue';
import { processNext, retry } from './syncWorker';

const { chars, sync } = IpcChannel;
handle(sync.status, [], () => getStatus());
handle(sync.retry, [IdSchema], (id) => retry(id));
handle(chars.openPrepare, [IdSchema], (id) => {
  // Uploads may be waiting for a connection, which may be there now.
  void processNext().catch(() => {});
  return ensureLocallyCached(id);
});
