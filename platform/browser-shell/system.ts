import { EventEmitter } from 'node:events';
import type { CrashReporter, PowerMonitor, SystemPreferences } from 'electron';
import { named } from './lacking';

/** What the operating system would tell; nothing here changes by itself. */
export const powerMonitor = named(
  'powerMonitor',
  Object.assign(new EventEmitter(), {
    getSystemIdleState: () => 'active' as const,
    getSystemIdleTime: () => 0,
    isOnBatteryPower: () => false,
    onBatteryPower: false,
  } satisfies Partial<PowerMonitor>),
);

export const systemPreferences = named(
  'systemPreferences',
  Object.assign(new EventEmitter(), {
    askForMediaAccess: async () => true,
    getMediaAccessStatus: () => 'granted' as const,
    isTrustedAccessibilityClient: () => true,
  } satisfies Partial<SystemPreferences>),
);

/** Chromium's own crash dumps are off, so there is nothing to report. */
export const crashReporter = named('crashReporter', {
  start: () => {},
  getLastCrashReport: () => null,
  getUploadedReports: () => [],
  addExtraParameter: () => {},
  removeExtraParameter: () => {},
} satisfies Partial<CrashReporter>);
