import { app } from 'electron';
import { autoUpdater, type UpdateInfo } from 'electron-updater';
import type { UpdateEngine } from './engine';
import { updaterLog } from './log';
import { verifyDigest } from './signature';

let allowPrerelease = false;

// Where a feed is a folder of files, pre-releases have one of their own, which the channel names.
Object.defineProperty(autoUpdater, 'allowPrerelease', {
  get: () => allowPrerelease,
  set(allow: boolean) {
    allowPrerelease = allow;
    autoUpdater.channel = allow ? 'beta' : 'latest';
    // Naming a channel lets older versions in.
    autoUpdater.allowDowngrade = false;
  },
});

const fitsSystem = autoUpdater.isUpdateSupported;
autoUpdater.isUpdateSupported = async (update) => isOurs(update) && fitsSystem(update);

/** The engine takes only files with the digests of its feed, so those are what has to be signed. */
function isOurs({ version, files }: UpdateInfo): boolean {
  // Without a list, the engine fetches the one file that older feeds name, and nobody has signed that.
  if (files.length === 0) return false;
  return files.every((file) => {
    const { signature } = file as { signature?: unknown };
    const digest = Buffer.from(file.sha512, 'base64').toString('hex');
    const verdict = verifyDigest(digest, String(signature), {
      version,
      installed: app.getVersion(),
    });
    if (!verdict.ok) updaterLog.error(`updater: refused ${file.url}: ${verdict.reason}`);
    return verdict.ok;
  });
}

autoUpdater.disableWebInstaller = true;

export const standardEngine: UpdateEngine = autoUpdater;
