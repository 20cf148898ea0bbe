import { EventEmitter } from 'node:events';
import type { PowerMonitor } from 'electron';
import { named } from './lacking';

/** Sleep and shutdown of the computer aren't noticed here. Tests raise the events themselves. */
export const powerMonitor = named(
  'powerMonitor',
  Object.assign(new EventEmitter(), {
    isOnBatteryPower: () => false,
    /** The user always counts as active. */
    getSystemIdleTime: () => 0,
  }),
) as unknown as PowerMonitor;
