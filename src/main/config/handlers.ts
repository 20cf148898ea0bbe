import { z } from 'zod';
import { withinReason } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { scopedChange } from '../profile/barrier';
import { getActiveScope } from '../profile/scope';
import { saveConfigFromRenderer } from './ownership';
import { loadConfig, resetConfigKeepingIdentity } from './store';
import { systemLanguage } from './systemLanguage';

handle(IpcChannel.config.get, [], async () => {
  const read_in = getActiveScope();
  return { ...(await loadConfig()), read_in, system_language: systemLanguage() };
});
handle(
  IpcChannel.config.save,
  [withinReason(z.looseObject({ read_in: z.string() }))],
  ({ read_in, ...changes }) => saveConfigFromRenderer(changes, read_in),
);
handle(
  IpcChannel.config.reset,
  [],
  scopedChange(() => resetConfigKeepingIdentity()),
);
