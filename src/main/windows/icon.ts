import { join } from 'node:path';
import { app, type NativeImage, nativeImage } from 'electron';

/** The icon of the program's windows. Empty if the file is missing. */
export const appIcon = (): NativeImage =>
  nativeImage.createFromPath(
    app.isPackaged
      ? join(process.resourcesPath, 'icon.png')
      : join(app.getAppPath(), 'build/icon.png'),
  );
