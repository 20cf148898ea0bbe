import { join } from 'node:path';
import { app, type NativeImage, nativeImage } from 'electron';

/** The picture of the program's windows; an empty one where the file is missing. */
export const appIcon = (): NativeImage =>
  nativeImage.createFromPath(
    app.isPackaged
      ? join(process.resourcesPath, 'icon.png')
      : join(app.getAppPath(), 'build/icon.png'),
  );
