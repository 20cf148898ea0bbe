import { homedir, release } from 'node:os';
import { app } from 'electron';

interface FirstLaunchEnv {
  platform: NodeJS.Platform;
  arch: string;
  osVersion: string;
  packaged: boolean;
  arm64Translation: boolean;
  executable: string;
  home: string;
  /** On macOS: whether the program is in the Applications folder. */
  inApplications: boolean;
}

export const currentFirstLaunchEnv = (): FirstLaunchEnv => ({
  platform: process.platform,
  arch: process.arch,
  osVersion: valueOr(() => process.getSystemVersion(), release()),
  packaged: app.isPackaged,
  arm64Translation: app.runningUnderARM64Translation === true,
  executable: valueOr(() => app.getPath('exe'), ''),
  home: homedir(),
  inApplications:
    process.platform === 'darwin' && valueOr(() => app.isInApplicationsFolder(), false),
});

function valueOr<T>(read: () => T, fallback: T): T {
  try {
    return read();
  } catch {
    return fallback;
  }
}

/** Returns the event properties for a new installation, without any path. */
export function installerFirstLaunchProps(env: FirstLaunchEnv) {
  const location = appLocation(env);
  return {
    platform: env.platform,
    arch: env.arch,
    os_version: env.osVersion,
    packaged: env.packaged,
    arm64_translation: env.arm64Translation,
    ...(env.platform === 'darwin' && {
      in_applications: env.inApplications,
      translocated: location === 'translocated',
      app_location: location,
    }),
  };
}

function appLocation({ executable, home, inApplications }: FirstLaunchEnv) {
  // macOS runs a downloaded program from a random path until the user moves it.
  if (executable.includes('/AppTranslocation/')) return 'translocated';
  if (inApplications) return 'applications';
  if (executable.startsWith('/Volumes/')) return 'volume';
  if (executable.startsWith(`${home}/Downloads/`)) return 'downloads';
  return 'other';
}
