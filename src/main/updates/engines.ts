import { app } from 'electron';
import type { UpdateEngine } from './engine';
import { updaterLog } from './log';
import { velopackInstalled } from './velopack/installPaths';

interface Kind {
  name: string;
  /** Resolves to `null` if the engine doesn't support this installation. */
  load: () => Promise<UpdateEngine | null>;
}

/** All engines. The first that supports this installation is used. */
const KINDS: readonly Kind[] = [
  { name: 'Velopack', load: loadVelopack },
  { name: 'electron-updater', load: async () => (await import('./standardEngine')).standardEngine },
];

async function loadVelopack(): Promise<UpdateEngine | null> {
  if (!velopackInstalled()) return null;
  const { createVelopackAutoUpdater } = await import('./velopack/engine');
  return createVelopackAutoUpdater();
}

/** Returns this installation's engine, or `null` if there is none or it can't load. */
export async function loadEngine(): Promise<UpdateEngine | null> {
  if (!app.isPackaged) {
    updaterLog.info('updater disabled in dev (autoUpdater not loaded — unpackaged)');
    return null;
  }
  for (const { name, load } of KINDS) {
    try {
      const engine = await load();
      if (!engine) continue;
      updaterLog.info(`updater: using ${name}`);
      return engine;
    } catch (error) {
      // Don't try the next engine: it would install the program in another way.
      updaterLog.warn(`updater: failed to load ${name} (${(error as Error).message})`);
      return null;
    }
  }
  return null;
}
