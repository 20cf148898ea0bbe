import type { App, GPUFeatureStatus } from 'electron';
import { appEvents } from './appEvents';
import { appFolder, manifest } from './appInfo';
import { browser } from './browser';
import { commandLine } from './commandLine';
import { raise } from './events';
import { takeLock } from './instanceLock';
import { named } from './lacking';
import { applicationLocale, systemLanguages } from './languages';
import { exit, quit, relaunch, whenReady } from './lifecycle';
import { getLoginItemSettings, setLoginItemSettings } from './loginItem';
import { getAppMetrics } from './metrics';
import { getPath, setName, setPath } from './paths';
import { isEarly } from './ready';

export const app = named(
  'app',
  Object.assign(appEvents, {
    commandLine,
    exit: (code) => void exit(code),
    // The browser has no icon of ours in macOS's Dock.
    dock: undefined,
    // A window comes to the front when it is shown.
    focus: () => {},
    isPackaged: false,
    getAppMetrics,
    getAppPath: () => appFolder,
    // Electron answers at once, but the browser can't be asked synchronously.
    getGPUFeatureStatus: () => ({}) as GPUFeatureStatus,
    getLocale: () => (isEarly() ? '' : applicationLocale()),
    getLoginItemSettings,
    getPath,
    getPreferredSystemLanguages: systemLanguages,
    getVersion: () => manifest.version ?? '0.0.0',
    // Hides the program on macOS, once its windows are hidden.
    hide: () => {},
    isHardwareAccelerationEnabled: () => true,
    quit,
    relaunch,
    requestSingleInstanceLock: (data) => {
      const isFirst = takeLock(data ?? {}, async (launch) => {
        await whenReady();
        raise(appEvents, 'second-instance', {}, launch.argv, launch.cwd, launch.data);
      });
      // Start the browser while the program loads. `whenReady` reports a failure.
      if (isFirst) browser().catch(() => {});
      return isFirst;
    },
    // On macOS, decides whether the program is in the Dock.
    setActivationPolicy: () => {},
    setAppUserModelId: () => {},
    setLoginItemSettings,
    setName,
    setPath,
    whenReady,
  } satisfies Partial<App>),
);
