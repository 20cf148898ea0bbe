import { join } from 'node:path';
import { app, Menu } from 'electron';
import { initBootGuard, noteQuitting, onStartFailed, reportStartupFailure } from '../run/bootGuard';
import { safeModeForced } from '../run/bootState';
import { bakedChannel, resolveChannel } from '../run/buildChannel';
import { processSessionId, uuidv7 } from '../run/sessionId';
import { recordFailedStart, SESSION_MARKER_FILE } from '../run/sessionMarker';
import { errorName, logger } from '../service/log';
import { scrubCrashText } from '../telemetry/crashLog';
import { startsHere } from '../updates/oldInstall/atStart';
import { bootVelopack } from '../updates/velopack/boot';
import { handleSecondLaunch, revealMainWindow } from '../windows/reveal';
import { finishReset } from './erase';
import { noteLaunch } from './installMarker';
import { isQuitRequest, quitOther } from './quitOther';
import { canStoreUserData } from './userDataFolder';

const BROWSER_FEATURES = [
  // On a Mac, share the screen with its sound.
  'MacLoopbackAudioForScreenShare',
  'MacSckSystemAudioLoopbackOverride',
  // Let pages and their workers share memory.
  'SharedArrayBuffer',
];

// The shell isn't ready before this module has run, so don't wait for it here. Load the application
// now, because it has to set some things before the shell is ready.

// By default, the shell would show a dialog with the stack.
process.on('uncaughtException', logUncaught);
process.on('unhandledRejection', logUncaught);
// The reader of the output may be gone. As an uncaught error, this would be logged, fail again, and
// so on.
for (const output of [process.stdout, process.stderr]) output.on('error', () => {});

// The default menu's shortcuts, such as reload and close, work even without a visible menu.
if (process.platform !== 'darwin') Menu.setApplicationMenu(null);
app.commandLine.appendSwitch('enable-features', BROWSER_FEATURES.join());

const developmentName = process.env.KEZ_DEV_USERDATA?.trim() || 'Kez Dev';
app.setName(app.isPackaged ? 'Kez' : developmentName);
if (!app.isPackaged) app.setPath('userData', join(app.getPath('appData'), developmentName));

if (!canStoreUserData(app.getPath('userData'))) app.exit(1);
else if (!(await bootVelopack()) || !(await startsHere())) app.exit(0);
else if (isQuitRequest(process.argv)) await quitOther();
else if (app.requestSingleInstanceLock()) await start();
else app.quit();

async function start(): Promise<void> {
  app.on('second-instance', (_event, argv) => {
    if (isQuitRequest(argv)) app.quit();
    else handleSecondLaunch(argv);
  });
  app.on('activate', () => revealMainWindow('dock'));

  const userData = app.getPath('userData');
  try {
    finishReset(userData);
  } catch (error) {
    logger.warn(`factory reset: could not be finished: ${(error as Error).message}`);
  }
  const appVersion = app.getVersion();
  const boot = initBootGuard({
    userData,
    appVersion,
    persistent: app.isPackaged || process.env.KEZ_BOOT_GUARD === '1',
    forceSafe: safeModeForced(process.argv, process.env),
    relaunch: startAgain,
  });
  if (boot.unfinished) {
    const { at, appVersion } = boot.unfinished;
    noteFailedStart(appVersion, uuidv7(at), at);
  }
  onStartFailed((startedAt) => noteFailedStart(appVersion, processSessionId(), startedAt));
  app.on('before-quit', noteQuitting);

  if (boot.reason) {
    const { startSafeMode } = await import('./safeMode/start');
    startSafeMode(boot.reason);
    return;
  }

  noteLaunch(userData, appVersion);
  try {
    await import('./startup');
  } catch (error) {
    logger.error(`boot: app failed to load (${errorName(error)})`);
    if (!app.isPackaged) console.error(error);
    void app.whenReady().then(() => {
      reportStartupFailure('module_load', error);
      app.exit(1);
    });
  }
}

function logUncaught(error: unknown): void {
  logger.error(`uncaught: ${scrubCrashText(String(error instanceof Error ? error.stack : error))}`);
}

function startAgain(): void {
  logger.info('boot: starting again after a failed start');
  app.relaunch();
  app.exit(0);
}

/** Records a failed start that couldn't write its own record. */
function noteFailedStart(version: string, sessionId: string, startedAt: number): void {
  const packaged = app.isPackaged;
  const channel = resolveChannel({ packaged, baked: bakedChannel(), version });
  const file = join(app.getPath('userData'), SESSION_MARKER_FILE);
  recordFailedStart(file, { version, sessionId, startedAt, channel, packaged });
}
