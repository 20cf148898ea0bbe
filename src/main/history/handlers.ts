import { z } from 'zod';
import { msg } from '#shared/i18n/message';
import { OldIdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { refuseWhilePlaying } from '../companions/playing';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { dismissRecovery, repairRecovery, scanRecovery } from './recovery';

const WindowsSchema = z
  .array(z.object({ start: z.number(), end: z.number() }))
  .min(1)
  .max(50);
const KeysSchema = z.array(z.string().min(1).max(120)).max(500);

const { recovery } = IpcChannel;
handle(recovery.scan, [], () => scanRecovery());
handle(
  recovery.repair,
  [OldIdSchema, WindowsSchema],
  scopedChange(async (id, windows) => {
    refuseWhilePlaying(id, msg('Cannot clean up while the character is summoned. Stop first.'));
    return repairRecovery(id, windows);
  }),
);
handle(recovery.dismiss, [KeysSchema], scopedChange(dismissRecovery));
