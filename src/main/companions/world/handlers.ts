import { z } from 'zod';
import { BROWSE_SORTS } from '#shared/browse';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { scopedChange, withScopedTurn } from '../../profile/barrier';
import { browse } from './browse';
import { exportPortrait } from './exportPortrait';
import { addToLibrary, removeFromLibrary } from './library';
import { characterOverviewInfo } from './overview';
import { setShared } from './publishing';
import { takeWithdrawn } from './withdrawn';

const QuerySchema = z.object({
  query: z.string().max(200),
  limit: z.int().min(1).max(50),
  offset: z.int().min(0),
  sort: z.enum(BROWSE_SORTS).optional(),
});

const { chars } = IpcChannel;
handle(IpcChannel.browse.list, [QuerySchema], browse);
handle(chars.overviewInfo, [IdSchema], characterOverviewInfo);
handle(chars.exportPortrait, [IdSchema], exportPortrait);
handle(chars.setShared, [z.object({ id: IdSchema, shared: z.boolean() })], (change) =>
  withScopedTurn(() => setShared(change)),
);
handle(chars.addToLibrary, [IdSchema], (id) => withScopedTurn(() => addToLibrary(id)));
handle(chars.removeFromLibrary, [IdSchema], scopedChange(removeFromLibrary));
handle(chars.takeWithdrawn, [], takeWithdrawn);
