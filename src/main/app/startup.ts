import { app, powerMonitor, protocol } from 'electron';
import { CLOUD_PICTURE, MINECRAFT_PICTURE } from '#shared/pages';
import { CLIP_SCHEME, registerClipProtocol } from '../backseat/clipScheme';
import { PORTRAIT_SCHEME, registerPortraitProtocol } from '../companions/portraitScheme';
import { followUpChats } from '../conversation/nextStep/afterStart';
import { joinActivity } from '../conversation/parts';
import { askForRoomsWith } from '../conversation/surroundings';
import { pushAuthStateOnLoad } from '../hosted/authState';
import { modelOrigins } from '../hosted/modelHubs';
import { servePicture } from '../hosted/pictures';
import { addonAvailability } from '../kezlink/host/addon';
import { KEZLINK_SCHEME_PRIVILEGES, registerKezlinkProtocol } from '../kezlink/rooms/scheme';
import { popupOrigins } from '../notices/feed';
import { installPopupFrameGuards } from '../notices/popupFrame';
import { lastAsLongAsRoom, startOpenAtLoginAtReady } from '../openAtLogin/loginLaunch';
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
import { trustSystemCertificates } from './systemCertificates';

/** What a start does, in this order; each step waits for the one before. */
const steps: Step[] = [
  { name: 'crash reporting', run: startCrashReporting, onFailure: 'log' },
  { name: 'system shutdown', run: () => powerMonitor.on('shutdown', noteNeutralExit) },
  { name: 'application identity', run: setApplicationIdentity, onFailure: 'log' },
  { name: 'open at login', run: startOpenAtLogin, onFailure: 'log' },
  // The program quits here if one takes its place.
  { name: 'waiting update', run: putUpdateFirst, onFailure: 'log' },
  { name: 'page permissions', run: grantPagePermissions },
  { name: 'portrait addresses', run: registerPortraitProtocol },
  { name: 'clip addresses', run: registerClipProtocol },
  { name: 'room addresses', run: registerKezlinkProtocol },
  { name: 'interface', run: servePages },
  { name: 'handlers', run: registerIpcHandlers },
  // Its page loads while the rest gets ready, and is seen only then.
  { name: 'main window', run: createMainWindow },
  { name: 'relocation clean-up', run: cleanupRelocationLeftover, onFailure: 'log' },
  { name: 'tray clean-up', run: cleanupLegacyTraySettings },
  { name: 'install marker', run: logLaunchKind, onFailure: 'log' },
  { name: 'profile', run: () => openProfile().finally(markProfileScopeReady) },
  { name: 'home services', run: loadHomeServices },
  // What follows takes its time where nobody waits for it.
  { name: 'page', run: firstPageSettled },
  // First of all, as the window can be used by now to choose another.
  { name: 'model choice', run: followModels },
  { name: 'unfinished files', run: removeUnfinishedFiles, onFailure: 'log' },
  { name: 'microphone check', run: warnOfBlockedMicrophone, onFailure: 'log' },
  { name: 'system certificates', run: trustSystemCertificates, onFailure: 'log' },
  // What is asked of the network before this goes direct.
  { name: 'system proxy', run: followSystemProxy, onFailure: 'log' },
  { name: 'analytics', run: trackStart, onFailure: 'log' },
  { name: 'accounts', run: startAccounts, onFailure: 'log' },
  { name: 'companions in the cloud', run: followCloud, onFailure: 'log' },
  { name: 'room on the desktop', run: restoreRoom, onFailure: 'log' },
  { name: 'self-test of the room', run: testRoom },
  { name: 'preview of rooms', run: previewRooms },
  { name: 'mail links', run: startMailLinks, onFailure: 'log' },
  { name: 'notices', run: readNotices },
  { name: 'updates', run: keepUpToDate, onFailure: 'log' },
  { name: 'chats of the last run', run: followUpChats },
  { name: 'skins for games', run: serveSkins, onFailure: 'log' },
  { name: 'worlds of games', run: watchGames, onFailure: 'log' },
  { name: 'secret storage check', run: warnOfPlainSecrets, onFailure: 'log' },
  { name: 'end of her room', run: lastAsLongAsRoom },
  { name: 'spend alert rehearsal', run: rehearseAlert },
];

// The shell takes one call only, for all schemes.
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
// Whoever lives on the desktop knows her room.
joinActivity(null, {
  async surroundings(surface, characterId) {
    const { surroundingsIn } = await import('../kezlink/surroundings');
    return surroundingsIn(characterId, surface);
  },
});
// Nobody needs to know of games before somebody speaks.
joinActivity(null, {
  async offers(surface, characterId) {
    const { offerGames } = await import('../games/launch');
    return offerGames(surface, characterId);
  },
});
askForRoomsWith(async () => (await import('../kezlink/availability')).kezlinkEnabled());
app.on('window-all-closed', quitWithoutWindows);
app.on('before-quit', quitInOrder);

// Not awaited: the shell gets ready only once the entry has loaded this module.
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

/** Windows groups a program's windows and notices by this name. */
function setApplicationIdentity(): void {
  if (process.platform !== 'win32') return;
  app.setAppUserModelId(app.isPackaged ? 'com.kez.app' : process.execPath);
}

function servePages(): void {
  serveInterface({
    pictures: {
      [CLOUD_PICTURE]: servePicture,
      async [MINECRAFT_PICTURE](address) {
        const { serveMinecraftPicture } = await import('../games/minecraft/skins/pictures');
        return serveMinecraftPicture(address);
      },
    },
    popupSites: popupOrigins(),
    models: modelOrigins(),
  });
}

function startOpenAtLogin(): void {
  startOpenAtLoginAtReady({ kezlinkSupported: addonAvailability() === null });
}

/**
 * A version that was fetched in an earlier run goes first. Whoever has just logged in waits for her
 * room instead: they get it when they open the window.
 */
async function putUpdateFirst(): Promise<void> {
  if (isHiddenAtLogin()) {
    beforeFirstOpening(async () => !isOccupied() && applyUpdate());
  } else if (restartedByUpdater()) {
    const { endUpdateScreen } = await import('../updates/velopack/updateScreen');
    await endUpdateScreen();
  } else if (updateWaits()) {
    // The update screen speaks the user's language.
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
  followCompanions();
  followAccountName();
}

async function restoreRoom(): Promise<void> {
  const { restoreKezlinkHost } = await import('../kezlink/session/start');
  const { startDesktopLines } = await import('../kezlink/lines/desktopLines');
  const { startStageFlow } = await import('../kezlink/overDesktop/stageFlow');
  startDesktopLines();
  startStageFlow();
  await restoreKezlinkHost();
}

async function testRoom(): Promise<void> {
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

async function rehearseAlert(): Promise<void> {
  if (app.isPackaged || !process.env.KEZ_DEV_CAP_NOTICE) return;
  const { rehearseSpendAlert } = await import('../llm/usage/rehearsal');
  void rehearseSpendAlert();
}
