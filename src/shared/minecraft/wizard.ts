export const LINK_STRATEGIES = ['link', 'symlink', 'copy'] as const;
export type LinkStrategy = (typeof LINK_STRATEGIES)[number];

/** Why one of the player's mods doesn't come along. */
export const EXCLUSION_REASONS = [
  'mc-version-mismatch',
  'unparseable',
  'no-metadata',
  'read-error',
  /** It is made for Forge or Quilt, and the companion's game has Fabric. */
  'other-loader',
  /** It doesn't work without a mod that doesn't come along. */
  'missing-mod',
  /** A world may turn away players without it, and companions have no mods. */
  'for-everybody',
] as const;
export type ExclusionReason = (typeof EXCLUSION_REASONS)[number];

export interface LinkedMod {
  sourceName: string;
  sourcePath: string;
  targetPath: string;
  strategy: LinkStrategy;
  linkedAt: string;
  /** Of what was placed; the player may have put something else there since. */
  sha1?: string;
  /** Players without it can join all the same. */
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

/** How far the setup of one install has come. */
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
      /** Null until the folder has been listed. */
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
