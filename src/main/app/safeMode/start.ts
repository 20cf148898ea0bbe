import { app } from 'electron';
import { z } from 'zod';
import { uiLanguageForLocale } from '#shared/i18n/languages';
import { SAFE_MODE_ACTIONS, SafeModeChannel } from '#shared/ipc/safeMode';
import { handle } from '../../ipc/handle';
import type { SafeModeReason } from '../../run/bootState';
import { errorName, logger } from '../../service/log';
import { applyUpdate } from '../../updates/velopack/waiting';
import { appIcon } from '../../windows/icon';
import { loadPage, makeWindow } from '../../windows/openPage';
import { grantPagePermissions } from '../../windows/pagePermissions';
import { installSystemNetwork } from '../systemNetwork';
import { runSafeModeAction } from './actions';
import { renderSafeModeHtml } from './page';
import { readPageTheme } from './profiles';

/** Opens the safe mode window instead of the application, after repeated failed starts. */
export function startSafeMode(reason: SafeModeReason): void {
  logger.info(`boot: safe mode (${reason})`);
  handle(SafeModeChannel.action, [z.enum(SAFE_MODE_ACTIONS)], runSafeModeAction);
  app
    .whenReady()
    .then(async () => {
      installSystemNetwork();
      // A newer version may fix the failure.
      if (await applyUpdate()) return;
      grantPagePermissions([]);
      await openSafeModeWindow(reason);
    })
    .catch((error) => {
      logger.error(`boot: safe-mode window failed (${errorName(error)})`);
      app.quit();
    });
}

async function openSafeModeWindow(reason: SafeModeReason): Promise<void> {
  const theme = readPageTheme();
  const options = {
    width: 560,
    height: 700,
    minWidth: 380,
    minHeight: 480,
    show: false,
    title: 'Kez',
    icon: appIcon(),
    backgroundColor: theme === 'light' ? '#f8fbfd' : '#0a121d',
    autoHideMenuBar: true,
    webPreferences: { spellcheck: false },
  };
  const window = makeWindow('safeMode', { name: 'main', window: options });
  window.once('ready-to-show', () => {
    window.show();
    window.focus();
  });

  const page = renderSafeModeHtml({
    lang: uiLanguageForLocale(app.getLocale()) ?? 'en',
    cause: reason === 'forced' ? 'forced' : 'repeated',
    theme,
    version: app.getVersion(),
    packaged: app.isPackaged,
  });
  const load = (data: string) => loadPage(window, `data:text/html;charset=utf-8${data}`);
  await load(`;base64,${Buffer.from(page).toString('base64')}`).catch((error) => {
    logger.warn(`safe mode: page load failed (${errorName(error)})`);
    return load(`,${encodeURIComponent(page)}`);
  });
}
