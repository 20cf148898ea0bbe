import { EventEmitter } from 'node:events';
import type { PowerMonitor } from 'electron';
import { named } from './lacking';

/** Nothing here tells of the computer's sleep or end; tests raise the events themselves. */
export const powerMonitor = named(
  'powerMonitor',
  Object.assign(new EventEmitter(), {
    isOnBatteryPower: () => false,
    /** Somebody is always there. */
    getSystemIdleTime: () => 0,
  }),
) as unknown as PowerMonitor;
