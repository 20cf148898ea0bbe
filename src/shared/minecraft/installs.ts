/** An installed Minecraft that the setup can prepare. */
export interface McInstall {
  id: string;
  kind: 'vanilla' | 'curseforge' | 'lunar';
  label: string;
  path: string;
  mc_version: string | null;
  loader: 'fabric' | 'forge' | null;
  loader_version: string | null;
  /** The versions with Fabric. Only for the official launcher. */
  fabric_mc_versions?: string[];
  /**
   * The versions that are ready to play, the last played first. Missing if no launcher profile
   * could be read. Then use the loader and the skin mod.
   */
  kez_ready_versions?: string[];
  /**
   * The versions with a Kez profile, in the same order. Then those with worlds of a deleted
   * profile. Some may lack the skin mod.
   */
  kez_versions?: string[];
  csl_installed: boolean;
  csl_version: string | null;
  kez_enabled: boolean;
  /**
   * "limited" installs are listed but never set up. Companions can't join them, or lack their
   * skins.
   */
  compatibility: 'full' | 'limited';
}

/** An instance of a launcher that can't use a Kez profile. */
export interface OtherInstance {
  launcher: 'prism' | 'multimc' | 'modrinth' | 'atlauncher';
  label: string;
  mc_version: string | null;
  loader: 'vanilla' | 'fabric' | 'quilt' | 'forge' | 'neoforge' | null;
}

/** What else of Minecraft is on this computer. */
export interface McExtras {
  others: OtherInstance[];
  bedrock: boolean;
  launcherInstalled: boolean;
}

/** `extras` is `null` if the search failed. */
export interface DetectedInstalls {
  installs: McInstall[];
  extras: McExtras | null;
}

type LauncherKind = 'mac' | 'windows-store' | 'windows';

export type StartMinecraftResult =
  | {
      ok: true;
      profileName: string;
      mcVersion: string;
      launcher: LauncherKind;
      /**
       * Whether the launcher may show another profile. It was already open, or its file can't be
       * changed.
       */
      alreadyOpen: boolean;
    }
  | { ok: false; reason: 'no_profile' }
  | { ok: false; reason: 'no_launcher'; profileName: string }
  | { ok: false; reason: 'launch_failed'; profileName?: string; detail: string };

export type OpenLauncherResult =
  { ok: true; launcher: LauncherKind } | { ok: false; reason: 'no_launcher' | 'launch_failed' };
