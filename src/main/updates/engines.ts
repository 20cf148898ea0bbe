import type { UpdateEngine } from './engine';

/** Gives the engine, or null where it doesn't serve this install. */
type Engine = { name: string; load: () => Promise<UpdateEngine | null> };

/** Every kind of engine. The first that serves this install is taken. */
export const ENGINES: readonly Engine[] = [
  {
    name: 'electron-updater',
    load: async () => (await import('electron-updater')).autoUpdater,
  },
];
