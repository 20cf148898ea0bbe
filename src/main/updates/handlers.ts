import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';

const { app } = IpcChannel;
const main = () => import('./mainUpdater');

handle(app.updateCheck, [], async () => (await main()).checkNow());
handle(app.updateSetChannel, [z.boolean().catch(false)], async (advanced) => {
  const { updater, checkNow } = await main();
  await updater.setPrereleases(advanced);
  // Look for a pre-release at once.
  if (advanced) void checkNow();
});
handle(app.updateDownload, [], async () => (await main()).updater.accept());
handle(app.updateInstall, [], async () => (await main()).updater.install());
handle(app.whatsNewGet, [], async () => (await main()).takeWhatsNew());
