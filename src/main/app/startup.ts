import { app, protocol } from 'electron';
import { ensureJuk } from '../companions/juk';
import { PORTRAIT_SCHEME, registerPortraitProtocol } from '../companions/portraitScheme';
import { onConfigChanged } from '../config/store';
import { backfillTotalPlaytimeOnce } from '../games/playtime';
import { ensureCloudDefaultForSignedIn } from '../llm/backendKind';
import { runDefaultsToWorldMigration } from '../migration/defaultsToWorld';
import { migrateGlobalToProfile } from '../migration/partition';
import { runUuidRenameMigration } from '../migration/uuidRename';
import { popupOrigins } from '../notices/feed';
import { refreshNotices } from '../notices/notices';
import { installPopupFrameGuards } from '../notices/popupFrame';
import { endUnseenLoginLaunch, startOpenAtLoginAtReady } from '../openAtLogin/loginLaunch';
import { cleanupLegacyTraySettings } from '../openAtLogin/traySettings';
import { grantPagePermissions, warnOfBlockedMicrophone } from '../permissions/pages';
import { markProfileScopeReady } from '../profile/scopeReady';
import { reportStartupFailure } from '../run/bootGuard';
import { logger } from '../service/log';
import { secretsArePlaintext } from '../storage/secrets';
import { startCrashReporting } from '../telemetry/crashReporting';
import { INTERFACE_SCHEME, serveInterface } from '../windows/interface';
import { createMainWindow, firstPageSettled, onMainWindow } from '../windows/mainWindow';
import { noteLaunch } from './installMarker';
import { applyLocaleDetection } from './localeDetect';
import { applyStoredTheme, applyTheme } from './nativeTheme';
import { applyBootScope } from './profileSwitch';
import { registerIpcHandlers } from './registerHandlers';
import { cleanupRelocationLeftover } from './relocation';
import { isEnding, quitInOrder, quitWithoutWindows } from './shutdown';
import { tellOfStart, tellWhenShown } from './startEvents';
import { trustSystemCertificates } from './systemCertificates';

interface Step {
  name: string;
  run: () => unknown;
  /** By default a failure ends the start. */
  onFailure?: 'log';
}

/** What a start does, in this order; each step waits for the one before. */
const steps: Step[] = [
  { name: 'crash reporting', run: startCrashReporting, onFailure: 'log' },
  { name: 'relocation clean-up', run: cleanupRelocationLeftover, onFailure: 'log' },
  { name: 'tray clean-up', run: cleanupLegacyTraySettings },
  { name: 'application identity', run: setApplicationIdentity, onFailure: 'log' },
  { name: 'open at login', run: startOpenAtLogin, onFailure: 'log' },
  { name: 'install marker', run: logLaunchKind, onFailure: 'log' },
  { name: 'profile scope', run: () => applyBootScope().finally(markProfileScopeReady) },
  { name: 'partition migration', run: migrateGlobalToProfile, onFailure: 'log' },
  { name: 'uuid-rename migration', run: runUuidRenameMigration, onFailure: 'log' },
  { name: 'defaults→world migration', run: runDefaultsToWorldMigration, onFailure: 'log' },
  { name: 'locale detection', run: applyLocaleDetection },
  {
    name: 'ensureCloudDefaultForSignedIn',
    run: ensureCloudDefaultForSignedIn,
    onFailure: 'log',
  },
  { name: 'playtime backfill', run: backfillTotalPlaytimeOnce, onFailure: 'log' },
  { name: 'first companion', run: ensureJuk, onFailure: 'log' },
  { name: 'theme', run: applyStoredTheme },
  { name: 'page permissions', run: grantPagePermissions },
  { name: 'microphone check', run: warnOfBlockedMicrophone, onFailure: 'log' },
  { name: 'portrait addresses', run: registerPortraitProtocol },
  { name: 'interface', run: () => serveInterface(popupOrigins()) },
  // Before the page, which asks for its companions as soon as it can.
  { name: 'handlers', run: registerIpcHandlers },
  { name: 'main window', run: createMainWindow },
  // The rest takes its time where nobody waits for it.
  { name: 'page', run: firstPageSettled },
  { name: 'system certificates', run: trustSystemCertificates, onFailure: 'log' },
  // What is asked of the network before this goes direct.
  { name: 'system proxy', run: followSystemProxy, onFailure: 'log' },
  { name: 'analytics', run: tellOfStart, onFailure: 'log' },
  { name: 'notices', run: () => void refreshNotices('startup') },
  { name: 'secret storage check', run: warnOfPlainSecrets, onFailure: 'log' },
  { name: 'unseen login launch', run: endUnseenLoginLaunch },
];

// The shell takes one call only, for all schemes.
protocol.registerSchemesAsPrivileged([INTERFACE_SCHEME, PORTRAIT_SCHEME]);
onMainWindow(installPopupFrameGuards);
onMainWindow(tellWhenShown);
onConfigChanged(['theme_mode'], applyTheme);
app.on('window-all-closed', quitWithoutWindows);
app.on('before-quit', quitInOrder);

// Not awaited: the shell gets ready only once the entry has loaded this module.
app.whenReady().then(start).catch(fail);

async function start(): Promise<void> {
  for (const { name, run, onFailure } of steps) {
    if (isEnding()) return;
    try {
      await run();
    } catch (error) {
      if (!onFailure) throw error;
      logger.warn(`${name} failed: ${(error as Error).message}`);
    }
  }
}

function fail(error: Error): void {
  logger.error(`bootstrap failed: ${error.message}`);
  markProfileScopeReady();
  reportStartupFailure('bootstrap', error);
  app.exit(1);
}

/** Windows groups a program's windows and notices by this name. */
function setApplicationIdentity(): void {
  if (process.platform !== 'win32') return;
  app.setAppUserModelId(app.isPackaged ? 'com.kez.app' : process.execPath);
}

/** There is no room yet that could come up. */
function startOpenAtLogin(): void {
  startOpenAtLoginAtReady({ kezlinkSupported: false });
}

function logLaunchKind(): void {
  const kind = noteLaunch(app.getPath('userData'), app.getVersion());
  if (kind !== 'seen') logger.info(`install marker: ${kind}`);
}

async function followSystemProxy(): Promise<void> {
  const { installSystemProxy } = await import('./systemProxy');
  installSystemProxy();
}

function warnOfPlainSecrets(): void {
  if (!secretsArePlaintext()) return;
  logger.warn(
    'the system keeps no secrets here: API keys are protected only by a built-in key, and the interface will show the KEYCHAIN_FALLBACK_PLAINTEXT warning',
  );
}
