import { shell } from 'electron';
import type { DstInstallProgress } from '#shared/dontstarve/install';
import { DstSurvivorSetSchema, IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { loadConfig } from '../../config/store';
import { handle } from '../../ipc/handle';
import { pushToAll } from '../../windows/push';
import { createMacGrant } from './macGrant';
import { launchGame, refreshInstall, runInstall } from './module';
import { getOrPickSurvivor, setSurvivor } from './survivorPick';

const { dst } = IpcChannel;

const APP_MANAGEMENT = 'x-apple.systempreferences:com.apple.preference.security?Privacy_AppBundles';

handle(dst.installState, [], refreshInstall);
handle(dst.install, [], async (page) => {
  const { ui_language = 'en' } = await loadConfig();
  const grant = process.platform === 'darwin' ? createMacGrant(page, ui_language) : undefined;
  const onProgress = (progress: DstInstallProgress) => pushToAll(dst.installProgress, progress);
  return runInstall({ onProgress, grant, isAsked: true });
});
handle(dst.launch, [], launchGame);
handle(dst.openAppManagement, [], async () => {
  if (process.platform === 'darwin') await shell.openExternal(APP_MANAGEMENT);
});
handle(dst.survivorGet, [IdSchema], (characterId) => getOrPickSurvivor(characterId));
handle(dst.survivorSet, [DstSurvivorSetSchema], ({ characterId, prefab }) =>
  setSurvivor(IdSchema.parse(characterId), prefab),
);
