import { join } from 'node:path';
import { app } from 'electron';

/** Returns the path of a file in `resources`. In a release, the files are beside the program. */
export const shippedPath = (name: string): string =>
  join(app.isPackaged ? process.resourcesPath : join(app.getAppPath(), 'resources'), name);
