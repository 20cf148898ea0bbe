import { msg } from '#shared/i18n/message';
import type { McInstall } from '#shared/minecraft/installs';
import { selectTargetMcVersion } from '#shared/minecraft/versions';
import type {
  LinkManifest,
  ModLinkSummary,
  WizardInstallResult,
  WizardProgressEvent,
} from '#shared/minecraft/wizard';
import { logger } from '../../../service/log';
import { kezGameDirFor } from '../installs/launcherProfiles';
import { linkManifestKey, setupState } from '../installs/setupState';
import { allOrNothing } from './changes';
import { installFabric } from './fabric';
import { seedGameFolder } from './gameFolder';
import { addKezProfile, refuseOpenLauncher } from './kezProfile';
import { linkMods } from './mods';
import { fetchSkinMod, placeSkinMod } from './skinMod';
import { setSkinSource } from './skinSource';

type Code =
  | 'FABRIC_INSTALL_FAILED'
  | 'MOD_DOWNLOAD_FAILED'
  | 'WIZARD_PERMISSION_DENIED'
  | 'MC_INSTALL_NOT_FOUND';

/** A failed step, by its error code, and the reason. */
export class SetupFailure extends Error {
  constructor(
    readonly step: Code,
    readonly reason: unknown,
  ) {
    super(step, { cause: reason });
  }
}

const failAs = <T>(step: Code, work: Promise<T>): Promise<T> =>
  work.catch((error) => {
    throw new SetupFailure(step, error);
  });

type WithoutId<T> = T extends unknown ? Omit<T, 'installId'> : never;
export type Progress = WithoutId<WizardProgressEvent>;

export interface PrepareOptions {
  /** The version that the user has picked. Only the official launcher can play any version. */
  requestedVersion: string | undefined;
  skinServerBaseUrl: string;
  signal: AbortSignal;
  reportProgress: (progress: Progress) => void;
}

type Prepared = Omit<WizardInstallResult, 'installId' | 'ok' | 'error' | 'message'>;

/** Prepares an install for playing with companions and their skins. */
export async function prepareInstall(
  install: McInstall,
  options: PrepareOptions,
): Promise<Prepared> {
  const { reportProgress } = options;
  if (install.kind === 'lunar') {
    reportProgress({ stage: 'queued' });
    return {};
  }
  if (install.kind === 'vanilla') return prepareVanilla(install, options);
  const { path, mc_version, loader } = install;
  if (!mc_version) {
    throw new SetupFailure('MC_INSTALL_NOT_FOUND', msg("Couldn't determine MC version."));
  }
  if (loader !== 'fabric') {
    throw new SetupFailure(
      'MC_INSTALL_NOT_FOUND',
      msg('Companion skins need Fabric here. Add it in CurseForge, then try again.'),
    );
  }
  reportProgress({ stage: 'queued' });
  return { installedCslVersion: await addSkins(path, mc_version, options) };
}

/**
 * Adds a second game with Fabric, and leaves the player's own game unchanged. The profile comes
 * last, so that the launcher never offers an incomplete game.
 */
async function prepareVanilla(install: McInstall, options: PrepareOptions): Promise<Prepared> {
  const { requestedVersion, signal, reportProgress } = options;
  const mcDir = install.path;
  const mcVersion = selectTargetMcVersion(requestedVersion);
  const kezGameDir = kezGameDirFor(mcDir, mcVersion);
  const progress = (pct: number) => reportProgress({ stage: 'fabric-downloading', pct });

  const addFabric = async () => {
    await refuseOpenLauncher();
    return installFabric({ mcDir, mcVersion, signal, progress });
  };
  reportProgress({ stage: 'queued' });
  progress(0);
  const installedFabricVersion = await failAs('FABRIC_INSTALL_FAILED', addFabric());
  progress(100);
  reportProgress({ stage: 'fabric-installing' });
  reportProgress({ stage: 'settings-copying' });
  await seedGameFolder(mcDir, kezGameDir, signal);
  const mods = await failAs('MOD_DOWNLOAD_FAILED', addMods(install, mcVersion, options));
  const installedCslVersion = await addSkins(kezGameDir, mcVersion, options);
  signal.throwIfAborted();
  const adding = addKezProfile(mcDir, mcVersion, installedFabricVersion);
  await failAs('FABRIC_INSTALL_FAILED', adding);
  return {
    installedFabricVersion,
    installedCslVersion,
    installedMcVersion: mcVersion,
    ...(mods && { modLinkSummary: summaryOf(mods) }),
  };
}

/** Returns `undefined` if the mods can't be added: the game also works without them. */
async function addMods(
  { id, path }: McInstall,
  targetMc: string,
  { signal, reportProgress }: PrepareOptions,
): Promise<LinkManifest | undefined> {
  const key = linkManifestKey(id, targetMc);
  try {
    const manifest = await linkMods({
      mcDir: path,
      kezGameDir: kezGameDirFor(path, targetMc),
      targetMc,
      previous: (await setupState.read()).linkManifests[key],
      signal,
      progress: (counts) => reportProgress({ stage: 'mods-linking', ...counts }),
    });
    await setupState.change((state) => ({
      ...state,
      linkManifests: { ...state.linkManifests, [key]: manifest },
    }));
    return manifest;
  } catch (error) {
    signal.throwIfAborted();
    logger.warn(`wizard: mod-link stage failed: ${(error as Error).message}`);
    return undefined;
  }
}

const summaryOf = ({ entries, excluded }: LinkManifest): ModLinkSummary => ({
  linked: entries.length,
  excluded: excluded.length,
  linkedJars: entries.map(({ sourceName, strategy }) => ({ sourceName, strategy })),
  excludedJars: excluded,
});

async function addSkins(
  gameDir: string,
  mcVersion: string,
  { signal, skinServerBaseUrl, reportProgress }: PrepareOptions,
): Promise<string> {
  const progress = (pct: number) => reportProgress({ stage: 'mod-downloading', pct });
  progress(0);
  const fetching = fetchSkinMod({ mcVersion, signal, progress });
  const mod = await failAs('MOD_DOWNLOAD_FAILED', fetching);
  signal.throwIfAborted();
  reportProgress({ stage: 'mod-placing' });
  await allOrNothing(async (changes) => {
    await failAs('WIZARD_PERMISSION_DENIED', placeSkinMod(gameDir, mod, changes));
    reportProgress({ stage: 'config-writing' });
    await failAs('WIZARD_PERMISSION_DENIED', setSkinSource(gameDir, skinServerBaseUrl, changes));
  });
  return mod.version;
}
