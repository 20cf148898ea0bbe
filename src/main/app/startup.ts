import { app, powerMonitor, protocol } from 'electron';
import { CLOUD_PICTURE, MINECRAFT_PICTURE, SPEECH_MODEL } from '#shared/pages';
import { CLIP_SCHEME, registerClipProtocol } from '../backseat/clipScheme';
import { PORTRAIT_SCHEME, registerPortraitProtocol } from '../companions/portraitScheme';
import { checkSessionsOfLastRun } from '../conversation/nextStep/afterStart';
import { joinActivity } from '../conversation/parts';
import { setRoomSupportCheck } from '../conversation/surroundings';
import { pushAuthStateOnLoad } from '../hosted/authState';
import { servePicture } from '../hosted/pictures';
import { addonAvailability } from '../kezlink/host/addon';
import { KEZLINK_SCHEME_PRIVILEGES, registerKezlinkProtocol } from '../kezlink/rooms/scheme';
import { popupOrigins } from '../notices/feed';
import { installPopupFrameGuards } from '../notices/popupFrame';
import { quitWithRoom, startOpenAtLoginAtReady } from '../openAtLogin/loginLaunch';
import { cleanupLegacyTraySettings } from '../openAtLogin/traySettings';
import { warnOfBlockedMicrophone } from '../permissions/microphone';
import { paths } from '../profile/paths';
import { markProfileScopeReady } from '../profile/scopeReady';
import { isHiddenAtLogin } from '../run/atLogin';
import { noteNeutralExit, reportStartupFailure } from '../run/bootGuard';
import { logger } from '../service/log';
import { removeLeftovers } from '../storage/leftovers';
import { secretsArePlaintext } from '../storage/secrets';
import { startCrashReporting } from '../telemetry/crashReporting';
import { isOccupied } from '../updates/occupied';
import { restartedByUpdater } from '../updates/velopack/boot';
import { applyUpdate, updateWaits } from '../updates/velopack/waiting';
import { INTERFACE_SCHEME, serveInterface } from '../windows/interface';
import { createMainWindow, firstPageSettled, onMainWindow } from '../windows/mainWindow';
import { grantPagePermissions } from '../windows/pagePermissions';
import { beforeFirstOpening } from '../windows/reveal';
import { noteLaunch } from './installMarker';
import { loadHomeServices, registerIpcHandlers } from './registerHandlers';
import { cleanupRelocationLeftover } from './relocation';
import { endWithSession, quitInOrder, quitWithoutWindows } from './shutdown';
import { trackStart, trackWindowShown } from './startEvents';
import { runSteps, type Step } from './steps';

/** The steps of a start. Each waits for the one before. */
const steps: Step[] = [
  { name: 'crash reporting', run: startCrashReporting, onFailure: 'log' },
  { name: 'system shutdown', run: () => powerMonitor.on('shutdown', noteNeutralExit) },
  { name: 'application identity', run: setApplicationIdentity, onFailure: 'log' },
  { name: 'open at login', run: startOpenAtLogin, onFailure: 'log' },
  // If an update is installed, the program quits here.
  { name: 'waiting update', run: putUpdateFirst, onFailure: 'log' },
  { name: 'page permissions', run: grantPagePermissions },
  { name: 'portrait addresses', run: registerPortraitProtocol },
  { name: 'clip addresses', run: registerClipProtocol },
  { name: 'room addresses', run: registerKezlinkProtocol },
  { name: 'interface', run: servePages },
  { name: 'handlers', run: registerIpcHandlers },
  // The page loads during the next steps, and appears after them.
  { name: 'main window', run: createMainWindow },
  { name: 'relocation clean-up', run: cleanupRelocationLeftover, onFailure: 'log' },
  { name: 'tray clean-up', run: cleanupLegacyTraySettings },
  { name: 'install marker', run: logLaunchKind, onFailure: 'log' },
  { name: 'profile', run: () => openProfile().finally(markProfileScopeReady) },
  { name: 'home services', run: loadHomeServices },
  // The following steps run in the background, once the page is shown.
  { name: 'page', run: firstPageSettled },
  // First, because the user can already choose another model.
  { name: 'model choice', run: followModels },
  { name: 'unfinished files', run: removeUnfinishedFiles, onFailure: 'log' },
  { name: 'microphone check', run: warnOfBlockedMicrophone, onFailure: 'log' },
  // Requests before this step use neither the proxy nor the system's certificates.
  { name: 'system network', run: followSystemNetwork, onFailure: 'log' },
  { name: 'analytics', run: trackStart, onFailure: 'log' },
  { name: 'accounts', run: startAccounts, onFailure: 'log' },
  { name: 'companions in the cloud', run: followCloud, onFailure: 'log' },
  { name: 'room on the desktop', run: restoreRoom, onFailure: 'log' },
  { name: 'self-test of the room', run: selfTestRoom },
  { name: 'preview of rooms', run: previewRooms },
  { name: 'mail links', run: startMailLinks, onFailure: 'log' },
  { name: 'notices', run: readNotices },
  { name: 'updates', run: keepUpToDate, onFailure: 'log' },
  { name: 'chats of the last run', run: checkSessionsOfLastRun },
  { name: 'skins for games', run: serveSkins, onFailure: 'log' },
  { name: 'worlds of games', run: watchGames, onFailure: 'log' },
  { name: 'secret storage check', run: warnOfPlainSecrets, onFailure: 'log' },
  { name: 'end of her room', run: quitWithRoom },
  { name: 'spend alert rehearsal', run: rehearseAlert },
];

// The shell allows only one call for all schemes.
protocol.registerSchemesAsPrivileged([
  INTERFACE_SCHEME,
  PORTRAIT_SCHEME,
  CLIP_SCHEME,
  KEZLINK_SCHEME_PRIVILEGES,
]);
onMainWindow(installPopupFrameGuards);
onMainWindow(trackWindowShown);
onMainWindow(pushAuthStateOnLoad);
onMainWindow(endWithSession);
// Tell companions on the desktop about their room.
joinActivity(null, {
  async surroundings(surface, characterId) {
    const { surroundingsIn } = await import('../kezlink/surroundings');
    return surroundingsIn(characterId, surface);
  },
});
// Load the games only when a companion speaks.
joinActivity(null, {
  async offers(surface, characterId) {
    const { offerGames } = await import('../games/launch');
    return offerGames(surface, characterId);
  },
});
setRoomSupportCheck(async () => (await import('../kezlink/availability')).kezlinkEnabled());
app.on('window-all-closed', quitWithoutWindows);
app.on('before-quit', quitInOrder);

// Don't await this: the shell isn't ready until this module has loaded.
app
  .whenReady()
  .then(() => runSteps(steps))
  .catch(fail);

function fail(error: Error): void {
  logger.error(`bootstrap failed: ${error.message}`);
  markProfileScopeReady();
  reportStartupFailure('bootstrap', error);
  app.exit(1);
}

/** Windows groups windows and notifications by this id. */
function setApplicationIdentity(): void {
  if (process.platform !== 'win32') return;
  app.setAppUserModelId(app.isPackaged ? 'com.kez.app' : process.execPath);
}

function servePages(): void {
  serveInterface({
    remoteFiles: {
      [CLOUD_PICTURE]: servePicture,
      async [MINECRAFT_PICTURE](address) {
        const { serveMinecraftPicture } = await import('../games/minecraft/skins/pictures');
        return serveMinecraftPicture(address);
      },
      async [SPEECH_MODEL](address, request) {
        const { serveSpeechModel } = await import('../hosted/speechModel');
        return serveSpeechModel(address, request);
      },
    },
    popupSites: popupOrigins(),
  });
}

function startOpenAtLogin(): void {
  startOpenAtLoginAtReady({ kezlinkSupported: addonAvailability() === null });
}

/**
 * Installs an update from an earlier run. After a login, it waits until the user opens the window.
 */
async function putUpdateFirst(): Promise<void> {
  if (isHiddenAtLogin()) {
    beforeFirstOpening(async () => !isOccupied() && applyUpdate());
  } else if (restartedByUpdater()) {
    const { endUpdateScreen } = await import('../updates/velopack/updateScreen');
    await endUpdateScreen();
  } else if (updateWaits()) {
    // The update screen needs the user's language.
    const { applyBootScope } = await import('./firstProfile');
    await applyBootScope();
    await applyUpdate();
  }
}

function logLaunchKind(): void {
  const kind = noteLaunch(app.getPath('userData'), app.getVersion());
  if (kind !== 'seen') logger.info(`install marker: ${kind}`);
}

async function openProfile(): Promise<void> {
  const { openFirstProfile } = await import('./firstProfile');
  await openFirstProfile();
}

async function startAccounts(): Promise<void> {
  const { followAccounts } = await import('../account/following');
  const { switchScopeForAuth } = await import('./profileSwitch');
  await followAccounts(switchScopeForAuth);
}

async function followCloud(): Promise<void> {
  const { followCompanions } = await import('../companions/cloud/follow');
  const { followAccountName } = await import('../account/accountName');
  const { followOtherComputers } = await import('../account/otherComputers');
  followCompanions();
  followAccountName();
  followOtherComputers();
}

async function restoreRoom(): Promise<void> {
  const { restoreKezlinkHost } = await import('../kezlink/session/start');
  const { startDesktopLines } = await import('../kezlink/lines/desktopLines');
  const { startStageFlow } = await import('../kezlink/overDesktop/stageFlow');
  startDesktopLines();
  startStageFlow();
  await restoreKezlinkHost();
}

async function selfTestRoom(): Promise<void> {
  const folder = process.env.KEZ_KEZLINK_SELFTEST;
  if (app.isPackaged || !folder) return;
  const { runKezlinkSelfTest } = await import('../kezlink/selfTest/selfTest');
  runKezlinkSelfTest(folder).catch((error) => logger.error(`self-test: ${error.stack}`));
}

async function previewRooms(): Promise<void> {
  if (process.env.KEZ_KEZLINK_PREVIEW !== '1') return;
  const { openKezlinkPreview } = await import('../kezlink/preview');
  openKezlinkPreview();
}

async function startMailLinks(): Promise<void> {
  const { answerMailLinks } = await import('../account/mailLinks');
  await answerMailLinks();
}

async function readNotices(): Promise<void> {
  const { refreshNotices } = await import('../notices/notices');
  void refreshNotices('startup');
}

async function keepUpToDate(): Promise<void> {
  const { startUpdates } = await import('../updates/mainUpdater');
  await startUpdates();
}

async function followModels(): Promise<void> {
  const { followModelChoice } = await import('../llm/capability');
  followModelChoice();
}

async function serveSkins(): Promise<void> {
  const { settleSkins } = await import('../companions/skins/store');
  await settleSkins();
  const { startSkinServer } = await import('../games/minecraft/skins/server');
  const { followSkinServer } = await import('../games/minecraft/setup/skinAddress');
  await followSkinServer(await startSkinServer());
}

async function watchGames(): Promise<void> {
  const { watchWorlds } = await import('../games/worlds');
  watchWorlds();
}

async function removeUnfinishedFiles(): Promise<void> {
  await removeLeftovers(paths.userData());
  await removeLeftovers(paths.profilesDir(), { recursive: true });
}

async function followSystemNetwork(): Promise<void> {
  const { installSystemNetwork } = await import('./systemNetwork');
  installSystemNetwork();
}

function warnOfPlainSecrets(): void {
  if (!secretsArePlaintext()) return;
  logger.warn(
    'the system keeps no secrets here: API keys are protected only by a built-in key, and the interface will show the KEYCHAIN_FALLBACK_PLAINTEXT warning',
  );
}

async function rehearseAlert(): Promise<void> {
  if (app.isPackaged || !process.env.KEZ_DEV_CAP_NOTICE) return;
  const { rehearseSpendAlert } = await import('../llm/usage/rehearsal');
  void rehearseSpendAlert();
}
