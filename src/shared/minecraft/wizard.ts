export const LINK_STRATEGIES = ['link', 'symlink', 'copy'] as const;
export type LinkStrategy = (typeof LINK_STRATEGIES)[number];

/** Why one of the player's mods is left out. */
export const EXCLUSION_REASONS = [
  'mc-version-mismatch',
  'unparseable',
  'no-metadata',
  'read-error',
  /** It needs Forge or Quilt, but the companion's game has Fabric. */
  'other-loader',
  /** It needs a mod that is left out. */
  'missing-mod',
  /** A world with it may refuse players who lack it, and companions have no mods. */
  'for-everybody',
] as const;
export type ExclusionReason = (typeof EXCLUSION_REASONS)[number];

export interface LinkedMod {
  sourceName: string;
  sourcePath: string;
  targetPath: string;
  strategy: LinkStrategy;
  linkedAt: string;
  /** The digest of the copied file. The player may have replaced it since. */
  sha1?: string;
  /** Whether players without it can still join. */
  isHarmless?: boolean;
}

export interface ExcludedMod {
  name: string;
  reason: ExclusionReason;
  declaredMc?: string;
}

/** What the setup placed in a companion game folder. */
export interface LinkManifest {
  targetMc: string;
  entries: LinkedMod[];
  excluded: ExcludedMod[];
}

/** What the setup has done on this computer. */
export interface WizardState {
  version: 1;
  hasRunOnce: boolean;
  enabledInstallIds: string[];
  lastRunAt: string | null;
  lastSkinServerPort: number | null;
  linkManifests: Record<string, LinkManifest>;
}

/** The progress of setting up an install. */
export type WizardProgressEvent = { installId: string } & (
  | {
      stage: 'queued' | 'fabric-installing' | 'settings-copying' | 'mod-placing' | 'config-writing';
    }
  | { stage: 'fabric-downloading' | 'mod-downloading'; pct: number }
  | {
      stage: 'mods-linking';
      scanned: number;
      linked: number;
      excluded: number;
      /** `null` until the folder has been listed. */
      totalEstimate: number | null;
    }
  | { stage: 'done' | 'cancelled' }
  | { stage: 'failed'; error: string; message: string }
);

export interface ModLinkSummary {
  linked: number;
  excluded: number;
  linkedJars: { sourceName: string; strategy: LinkStrategy }[];
  excludedJars: ExcludedMod[];
}

export interface WizardInstallResult {
  installId: string;
  ok: boolean;
  error?: string;
  message?: string;
  installedFabricVersion?: string;
  installedCslVersion?: string;
  installedMcVersion?: string;
  modLinkSummary?: ModLinkSummary;
}

export interface WizardRun {
  sessionId: string;
  installIds: string[];
  skinServerBaseUrl: string;
  /** By the install's id. */
  mcVersions?: Record<string, string>;
}
