import type { App } from 'electron';
import { appEvents } from './appEvents';
import { appFolder, manifest } from './appInfo';
import { browser, switches } from './browser';
import { raise } from './events';
import { hasLock, releaseLock, takeLock } from './instanceLock';
import { named } from './lacking';
import { systemLanguages } from './languages';
import { exit, hasBecomeReady, quit, relaunch, whenReady } from './lifecycle';
import { getLoginItemSettings, setLoginItemSettings } from './loginItem';
import { getName, getPath, setName, setPath } from './paths';
import { BrowserWindow } from './window';

export const app = named(
  'app',
  Object.assign(appEvents, {
    commandLine: named('app.commandLine', {
      appendSwitch: (name, value = '') => void switches.set(name, value),
      hasSwitch: (name) => switches.has(name),
      getSwitchValue: (name) => switches.get(name) ?? '',
      removeSwitch: (name) => void switches.delete(name),
    } satisfies Partial<App['commandLine']>) as App['commandLine'],
    dock: undefined,
    exit: (code) => void exit(code),
    isPackaged: false,
    getAppPath: () => appFolder,
    focus: () => BrowserWindow.getAllWindows()[0]?.focus(),
    getAppMetrics: () => [
      {
        pid: process.pid,
        type: 'Browser',
        creationTime: Date.now() - process.uptime() * 1000,
        cpu: { percentCPUUsage: 0, idleWakeupsPerSecond: 0 },
        memory: { workingSetSize: process.memoryUsage.rss() / 1024, peakWorkingSetSize: 0 },
      },
    ],
    getLocale: () => systemLanguages()[0] ?? 'en-US',
    getLoginItemSettings,
    getName,
    getPath,
    getPreferredSystemLanguages: systemLanguages,
    getSystemLocale: () => systemLanguages()[0] ?? 'en-US',
    getVersion: () => manifest.version ?? '0.0.0',
    hasSingleInstanceLock: hasLock,
    isReady: hasBecomeReady,
    quit,
    relaunch,
    releaseSingleInstanceLock: releaseLock,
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
