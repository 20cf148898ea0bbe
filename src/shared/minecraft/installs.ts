/** A Minecraft on this computer that the setup knows how to prepare. */
export interface McInstall {
  id: string;
  kind: 'vanilla' | 'curseforge' | 'lunar';
  label: string;
  path: string;
  mc_version: string | null;
  loader: 'fabric' | 'forge' | null;
  loader_version: string | null;
  /** The versions that have Fabric; of the official launcher only. */
  fabric_mc_versions?: string[];
  /**
   * The versions that are ready to play, the one that was played last first. Absent where no launcher
   * profile could be read: then the loader and the skin mod have to tell.
   */
  kez_ready_versions?: string[];
  /**
   * The versions with a profile of ours, in the same order, and then those with worlds of a profile
   * that is gone. Some may lack the skin mod.
   */
  kez_versions?: string[];
  csl_installed: boolean;
  csl_version: string | null;
  kez_enabled: boolean;
  /** "limited" is shown, but never set up: companions can't join it, or not in their skins. */
  compatibility: 'full' | 'limited';
}

/** An instance of a launcher that takes no profile of ours. */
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

/** `extras` is null where nobody could look. */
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
      /** The launcher may show another profile: it was open already, or its file can't be changed. */
      alreadyOpen: boolean;
    }
  | { ok: false; reason: 'no_profile' }
  | { ok: false; reason: 'no_launcher'; profileName: string }
  | { ok: false; reason: 'launch_failed'; profileName?: string; detail: string };

export type OpenLauncherResult =
  { ok: true; launcher: LauncherKind } | { ok: false; reason: 'no_launcher' | 'launch_failed' };
