import { app } from 'electron';
import { z } from 'zod';
import { IpcChannel } from '#shared/ipc/contract';
import { handle, listen } from '../ipc/handle';
import { getStartupPopup, startupPopupLoaded } from '../notices/notices';
import { secretsArePlaintext } from '../storage/secrets';
import { openExternalUrl } from '../windows/links';
import { notePageReady } from '../windows/mainWindow';
import { windowNamed } from '../windows/openPage';
import { runFactoryReset } from './factoryReset';

export function registerAppIpc(): void {
  listen(IpcChannel.app.rendererReady, [], (page) => {
    if (page === windowNamed('main')?.webContents) notePageReady();
  });
  handle(IpcChannel.app.version, [], () => app.getVersion());
  handle(IpcChannel.app.warnings, [], () => {
    const plaintext = secretsArePlaintext();
    return { keychainFallbackPlaintext: plaintext, sessionFallbackPlaintext: plaintext };
  });
  handle(IpcChannel.app.openExternal, [z.url()], (url) => openExternalUrl(url));
  handle(IpcChannel.app.startupPopupGet, [], getStartupPopup);
  handle(IpcChannel.app.startupPopupLoaded, [z.string()], (id) => startupPopupLoaded(id));
  handle(IpcChannel.app.quit, [], () => app.quit());
  handle(IpcChannel.app.factoryReset, [], runFactoryReset);
}
