import { z } from 'zod';
import { UserConfigSchema } from '#shared/config';
import { withinReason } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { getActiveScope } from '../profile/scope';
import { saveConfigFromRenderer } from './ownership';
import { loadConfig, resetConfigKeepingIdentity } from './store';

const PageConfigSchema = UserConfigSchema.extend({
  read_in: z.string(),
  changed: z.array(z.string()).optional(),
});

handle(IpcChannel.config.get, [], async () => {
  const read_in = getActiveScope();
  return { ...(await loadConfig()), read_in };
});
handle(
  IpcChannel.config.save,
  [withinReason(PageConfigSchema)],
  ({ read_in, changed, ...config }) => saveConfigFromRenderer(config, read_in, changed),
);
handle(
  IpcChannel.config.reset,
  [],
  scopedChange(() => resetConfigKeepingIdentity()),
);
