import { readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { msg } from '#shared/i18n/message';
import { logger } from '../../../service/log';
import { isLauncherRunning } from '../installs/launcher';
import {
  existingProfileFiles,
  fabricVersionId,
  kezGameDirFor,
  LAUNCHER_PROFILE_FILES,
  readProfilesFile,
  upsertKezProfile,
  writeProfilesFile,
} from '../installs/launcherProfiles';
import { fabricFailed } from './fabricMeta';

const ICON = join(import.meta.dirname, '../renderer/img/companions/juk-small.png');
const NEW_DOCUMENT = { profiles: {}, settings: {}, version: 3 };

/** Rejects while the launcher is open: it would overwrite our profile. */
export async function refuseOpenLauncher(): Promise<void> {
  if (await isLauncherRunning()) {
    throw new Error(
      msg(
        'The Minecraft Launcher is still running, maybe in the background. Quit it, then try again.',
      ),
    );
  }
}

/** Adds a launcher profile for a version with Fabric, in its own game folder. */
export async function addKezProfile(
  mcDir: string,
  mcVersion: string,
  loaderVersion: string,
): Promise<void> {
  const icon = await readFile(ICON, 'base64').catch(() => null);
  await refuseOpenLauncher();
  const existing = await existingProfileFiles(mcDir);
  const files = existing.length > 0 ? existing : [join(mcDir, LAUNCHER_PROFILE_FILES[0])];
  const failures: Error[] = [];
  for (const file of files) {
    try {
      // Read the file right before writing: the launcher may have changed it.
      const document = (await readProfilesFile(file)) ?? structuredClone(NEW_DOCUMENT);
      upsertKezProfile(document, {
        mcDir,
        mcVersion,
        versionId: fabricVersionId(loaderVersion, mcVersion),
        profileName: `Kez ${mcVersion}`,
        gameDir: kezGameDirFor(mcDir, mcVersion),
        icon: icon ? `data:image/png;base64,${icon}` : undefined,
        now: new Date(),
      });
      await writeProfilesFile(file, document);
    } catch (error) {
      failures.push(error as Error);
      logger.warn(
        `fabricInstaller: could not write ${basename(file)}: ${failures.at(-1)?.message}`,
      );
    }
  }
  if (failures.length === files.length) {
    const notes = failures.map(({ message }) => message).join('; ');
    throw fabricFailed(`could not write the launcher profile (${notes})`, failures[0]);
  }
}
