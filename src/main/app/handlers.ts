import { join } from 'node:path';
import { app } from 'electron';
import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import type { FileTroubles } from '#shared/ipc/program';
import { unreadCompanions } from '../companions/characters';
import { configRecoveries } from '../config/recoveries';
import { productSiteUrl } from '../hosted/hosted';
import { productSite } from '../hosted/site';
import { handle, listen } from '../ipc/handle';
import { getStartupPopup, startupPopupLoaded } from '../notices/notices';
import { paths } from '../profile/paths';
import { secretsArePlaintext } from '../storage/secrets';
import { fileTroubles, onFileTroubles } from '../storage/troubles';
import { openExternalUrl } from '../windows/links';
import { notePageReady } from '../windows/mainWindow';
import { windowNamed } from '../windows/named';
import { pushTo } from '../windows/push';
import { runFactoryReset } from './factoryReset';

/** The problems with files of the open profile. */
function currentTroubles(): FileTroubles {
  const files = fileTroubles();
  const config = paths.configPath();
  const isLost = configRecoveries().some(
    ({ kind, file }) => kind === 'reset_defaults' && file === config,
  );
  return {
    settings: files.find((file) => file === config),
    lostSettings: isLost ? config : undefined,
    memories: files.find((file) => file.startsWith(join(paths.profileRoot(), 'memory'))),
    companions: unreadCompanions(),
  };
}

listen(IpcChannel.app.rendererReady, [], (page) => {
  if (page === windowNamed('main')?.webContents) notePageReady();
});
handle(IpcChannel.app.version, [], () => app.getVersion());
handle(IpcChannel.app.warnings, [], () => {
  const plaintext = secretsArePlaintext();
  return { keychainFallbackPlaintext: plaintext, sessionFallbackPlaintext: plaintext };
});
handle(IpcChannel.app.fileTroubles, [], currentTroubles);
onFileTroubles(() => pushTo('main', IpcChannel.app.fileTroublesChanged, currentTroubles()));
handle(IpcChannel.app.openExternal, [z.url()], (url) => {
  const site = productSiteUrl();
  return openExternalUrl(url, site && new URL(site).origin);
});
handle(IpcChannel.app.site, [], productSite);
handle(IpcChannel.app.startupPopupGet, [], getStartupPopup);
handle(IpcChannel.app.startupPopupLoaded, [z.string().catch('')], (id) => startupPopupLoaded(id));
handle(IpcChannel.app.quit, [], () => app.quit());
handle(IpcChannel.app.factoryReset, [], runFactoryReset);
