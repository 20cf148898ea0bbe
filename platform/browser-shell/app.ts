import type { App, GPUFeatureStatus } from 'electron';
import { appEvents } from './appEvents';
import { appFolder, manifest } from './appInfo';
import { browser } from './browser';
import { commandLine } from './commandLine';
import { raise } from './events';
import { takeLock } from './instanceLock';
import { named } from './lacking';
import { systemLanguages } from './languages';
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
    // A window that is shown comes to the front by itself.
    focus: () => {},
    isPackaged: false,
    getAppMetrics,
    getAppPath: () => appFolder,
    // Whether the browser draws with the graphics card is nothing that it can be asked at once.
    getGPUFeatureStatus: () => ({}) as GPUFeatureStatus,
    getLocale: () => (isEarly() ? '' : (systemLanguages()[0] ?? 'en-US')),
    getLoginItemSettings,
    getPath,
    getPreferredSystemLanguages: systemLanguages,
    getVersion: () => manifest.version ?? '0.0.0',
    isHardwareAccelerationEnabled: () => true,
    quit,
    relaunch,
    requestSingleInstanceLock: (data) => {
      const isFirst = takeLock(data ?? {}, async (launch) => {
        await whenReady();
        raise(appEvents, 'second-instance', {}, launch.argv, launch.cwd, launch.data);
      });
      // The browser starts while the program loads; `whenReady` tells if it can't.
      if (isFirst) browser().catch(() => {});
      return isFirst;
    },
    setAppUserModelId: () => {},
    setLoginItemSettings,
    setName,
    setPath,
    whenReady,
  } satisfies Partial<App>),
);
