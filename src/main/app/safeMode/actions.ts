import { mkdir } from 'node:fs/promises';
import { app, shell } from 'electron';
import type { SafeModeAction } from '#shared/ipc/safeMode';
import { paths } from '../../profile/paths';
import { requestNormalStartNext } from '../../run/bootGuard';
import { relaunch } from '../../run/relaunch';
import { errorName, logger } from '../../service/log';
import type { Updater } from '../../updates/updater';
import { resetSettingsEverywhere } from './profiles';

/** Each action returns whether it succeeded. */
const actions: Record<SafeModeAction, () => Promise<boolean>> = {
  check: update((updater) => updater.look({ isShown: true })),
  download: update((updater) => updater.accept()),
  install: update((updater) => updater.install()),
  'open-logs': openLogsFolder,
  'reset-settings': resetSettingsEverywhere,
  'normal-start': startNormally,
};

export async function runSafeModeAction(name: SafeModeAction): Promise<{ ok: boolean }> {
  try {
    return { ok: await actions[name]() };
  } catch (error) {
    logger.warn(`safe mode: action ${name} failed (${errorName(error)})`);
    return { ok: false };
  }
}

/** Runs an action of the updater, which pushes its results to the page. */
function update(act: (updater: Updater) => Promise<void>) {
  return async () => {
    const { safeModeUpdater } = await import('./updates');
    await act(await safeModeUpdater());
    return true;
  };
}

async function openLogsFolder(): Promise<boolean> {
  await mkdir(paths.logsDir(), { recursive: true });
  return (await shell.openPath(paths.logsDir())) === '';
}

async function startNormally(): Promise<boolean> {
  requestNormalStartNext();
  logger.info('safe mode: normal start requested, relaunching');
  // A development build doesn't store the request, and would start in safe mode again.
  delete process.env.KEZ_SAFE_MODE;
  relaunch();
  app.exit(0);
  return true;
}
