import { existsSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { win32 } from 'node:path';
import { app, nativeTheme } from 'electron';
import type { UserConfig } from '#shared/config';
import { normalizeUiLanguage, type UiLanguage } from '#shared/i18n/languages';
import { HELPER_COPY } from '#shared/i18n/mainTexts';
import { SYSTEM_THEMES } from '#shared/themes';
import { loadConfig } from '../../config/store';
import { shippedPath } from '../../run/shipped';
import { pause } from '../../service/pause';
import { updaterLog } from '../log';
import { updateState } from '../state';
import { type Helper, type HelperConfig, launchUpdateProgressHelper } from './helper';
import { buildPlan, estimateInstallSeconds } from './plan';

/** The share of the progress bar for the download, which is complete. */
const DOWNLOAD_DONE_SHARE = 0.4;
const INSTALLER_WAIT_SEC = 25;
const QUIT_GUARD_MS = 6000;

const CHINESE = 'Microsoft YaHei UI, Microsoft YaHei, Segoe UI';
const EUROPEAN = 'Segoe UI, Microsoft YaHei UI';
/** Fonts for characters that the window's own fonts lack. */
const HELPER_FALLBACK_FONTS: Readonly<Record<UiLanguage, string>> = {
  en: CHINESE,
  zh: CHINESE,
  ja: 'Yu Gothic UI, Meiryo UI, Segoe UI',
  ru: EUROPEAN,
  'pt-BR': EUROPEAN,
  es: EUROPEAN,
  it: EUROPEAN,
};

interface Install {
  quitAndInstall: (silent: boolean, runAfter: boolean) => void;
  /** The path of the downloaded installer. */
  installerPath: string;
  version: string;
  /** The shortest time to show the page's message about the restart. */
  minHoldMs: number;
}

/** Installs an update with the older Windows installer, behind a progress window. */
export async function installWithProgressWindow(install: Install): Promise<void> {
  const { quitAndInstall, minHoldMs } = install;
  const startedAt = Date.now();
  const helper = await showProgress(install);
  if (!helper) await pause(minHoldMs - (Date.now() - startedAt));

  const progressWindow = helper !== null;
  const installTiming = { startedAt, fromVersion: app.getVersion(), progressWindow };
  await updateState
    .change((state) => ({ ...state, installTiming }))
    .catch((error) =>
      updaterLog.warn(`updater: could not record the install start (${error.message})`),
    );

  if (helper) void closeUnlessQuitting(helper);
  quitAndInstall(progressWindow, true);
}

/** Closes the progress window if the program doesn't quit, since the window would wait forever. */
async function closeUnlessQuitting(helper: Helper): Promise<void> {
  let isQuitting = false;
  const noteQuit = () => {
    isQuitting = true;
  };
  app.once('before-quit', noteQuit);
  await pause(QUIT_GUARD_MS);
  app.off('before-quit', noteQuit);
  if (isQuitting) return;
  updaterLog.warn(
    'updater: the app did not quit after the install call; closing the progress window',
  );
  await helper.kill();
}

/** Shows the progress window. Returns `null` if the installer has to show its own. */
async function showProgress({ installerPath, version }: Install) {
  const fallback = "using the installer's own window";
  try {
    const started = Date.now();
    const [settings, state] = await Promise.all([
      loadConfig().catch(() => null),
      updateState.read().catch(() => null),
    ]);
    const estimate = estimateInstallSeconds(state?.installSeconds);
    const helper = await launchUpdateProgressHelper({
      resourcesDir: shippedPath('update-progress'),
      tmpRoot: tmpdir(),
      config: buildHelperConfig({ settings, estimate, installerPath, version }),
    });
    updaterLog.info(
      helper.ready
        ? `updater: progress window up after ${Date.now() - started} ms (estimate ${estimate} s, ${helper.dir})`
        : `updater: progress window unavailable (${helper.reason}); ${fallback}`,
    );
    return helper.ready ? helper : null;
  } catch (error) {
    updaterLog.warn(`updater: progress window failed (${(error as Error).message}); ${fallback}`);
    return null;
  }
}

export function buildHelperConfig(inputs: {
  settings: Pick<UserConfig, 'ui_language' | 'theme_mode'> | null;
  estimate: number;
  installerPath: string;
  version: string;
}): HelperConfig {
  const { settings, estimate, installerPath, version } = inputs;
  const lang = normalizeUiLanguage(settings?.ui_language);
  const theme = settings?.theme_mode ?? 'system';
  const scheme = nativeTheme.shouldUseDarkColors ? 'dark' : 'light';
  const copy = HELPER_COPY[lang];
  return {
    lang,
    fallbackFonts: HELPER_FALLBACK_FONTS[lang],
    theme: theme === 'system' ? SYSTEM_THEMES[scheme] : theme,
    copy,
    plan: buildPlan(estimate, copy, existsSync(installerPath) ? DOWNLOAD_DONE_SHARE : 0, lang),
    version: version.replace(/^v/i, ''),
    installerName: programName(installerPath),
    appName: programName(process.execPath),
    appExe: process.execPath,
    installerWaitSec: INSTALLER_WAIT_SEC,
  };
}

const programName = (path: string) => win32.basename(path).replace(/\.exe$/i, '');
