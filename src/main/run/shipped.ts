import { join } from 'node:path';
import { app } from 'electron';

/** Where something of `resources` lies; a release has all of it beside the program. */
export const shippedPath = (name: string): string =>
  join(app.isPackaged ? process.resourcesPath : join(app.getAppPath(), 'resources'), name);
