import { BrowserWindow, dialog, type WebContents } from 'electron';
import { IpcChannel } from '#shared/ipc/contract';
import type { StardewChooseFolderResult, StardewInstallState } from '#shared/stardew/install';
import { handle } from '../../ipc/handle';
import { trackSetupStep, trackStardewScan } from '../../telemetry/gameSetup';
import { pushToAll } from '../../windows/push';
import { resolveChosenFolder, saveCustomGamePath, storeFromPath } from './findGame';
import { findGameProcess } from './gameProcess';
import { detectStardew, installStardew } from './install';
import { launchStardew } from './launch';
import { watcher } from './module';

const { stardew } = IpcChannel;

let installing: Promise<StardewInstallState> | undefined;

handle(stardew.installState, [], detectAndTrack);
handle(stardew.install, [], () => {
  // A second request waits for the running installation.
  installing ??= installStardew((progress) => pushToAll(stardew.installProgress, progress)).finally(
    () => {
      installing = undefined;
      void watcher.checkNow();
    },
  );
  return installing;
});
handle(stardew.launch, [], () => launchStardew());
handle(stardew.gameRunning, [], () => findGameProcess());
handle(stardew.chooseFolder, [], chooseFolder);

async function detectAndTrack(): Promise<StardewInstallState> {
  const state = await detectStardew();
  const { gamePath: path, store, manual: chosen, versionOk } = state;
  trackStardewScan({ path, store, chosen, versionOk: versionOk ?? undefined });
  return state;
}

async function chooseFolder(page: WebContents): Promise<StardewChooseFolderResult> {
  const options: Electron.OpenDialogOptions = {
    properties: ['openDirectory', 'treatPackageAsDirectory'],
  };
  const window = BrowserWindow.fromWebContents(page);
  const { filePaths } = await (window
    ? dialog.showOpenDialog(window, options)
    : dialog.showOpenDialog(options));
  const [picked] = filePaths;
  if (!picked) return { ok: false, reason: 'cancelled' };

  const chosen = await resolveChosenFolder(picked);
  const step = { game: 'stardew', step: 'choose_folder' };
  if ('reason' in chosen) {
    const errorCode = `STARDEW_FOLDER_${chosen.reason.toUpperCase()}`;
    trackSetupStep({ ...step, outcome: 'fail', store: 'manual', errorCode });
    return { ok: false, reason: chosen.reason };
  }
  const store = storeFromPath(chosen.gamePath);
  trackSetupStep({ ...step, outcome: 'ok', store: store === 'unknown' ? 'manual' : store });
  await saveCustomGamePath(chosen.gamePath);
  void watcher.checkNow();
  return { ok: true, state: await detectAndTrack() };
}
