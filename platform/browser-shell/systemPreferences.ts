import { EventEmitter } from 'node:events';
import type { SystemPreferences } from 'electron';
import { named } from './lacking';

/** Linux desktops don't ask for these permissions. */
export const systemPreferences = named(
  'systemPreferences',
  Object.assign(new EventEmitter(), {
    askForMediaAccess: async () => true,
    getMediaAccessStatus: () => 'granted' as const,
  } satisfies Partial<SystemPreferences>),
);
