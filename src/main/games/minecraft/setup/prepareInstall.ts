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

/** The step that went wrong, by its code, and why. */
export class SetupFailure extends Error {
  constructor(
    readonly step: Code,
    readonly reason: unknown,
  ) {
    super(step, { cause: reason });
  }
}

const during = <T>(step: Code, work: Promise<T>): Promise<T> =>
  work.catch((error) => {
    throw new SetupFailure(step, error);
  });

type WithoutId<T> = T extends unknown ? Omit<T, 'installId'> : never;
export type Progress = WithoutId<WizardProgressEvent>;

export interface Preparing {
  /** The version that the user has picked; only the official launcher plays any. */
  requestedVersion: string | undefined;
  skinServerBaseUrl: string;
  signal: AbortSignal;
  reportProgress: (progress: Progress) => void;
}

type Prepared = Omit<WizardInstallResult, 'installId' | 'ok' | 'error' | 'message'>;

/** Makes an install ready for playing with companions who wear their own skins. */
export async function prepareInstall(install: McInstall, preparing: Preparing): Promise<Prepared> {
  const { reportProgress } = preparing;
  if (install.kind === 'lunar') {
    reportProgress({ stage: 'queued' });
    return {};
  }
  if (install.kind === 'vanilla') return prepareVanilla(install, preparing);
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
  return { installedCslVersion: await addSkins(path, mc_version, preparing) };
}

/**
 * The player's own game stays as it is: companions join one that runs beside it, with Fabric, in a
 * folder and with a launcher profile of its own. The profile comes last, so that the launcher never
 * offers half a game.
 */
async function prepareVanilla(install: McInstall, preparing: Preparing): Promise<Prepared> {
  const { requestedVersion, signal, reportProgress } = preparing;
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
  const installedFabricVersion = await during('FABRIC_INSTALL_FAILED', addFabric());
  progress(100);
  reportProgress({ stage: 'fabric-installing' });
  reportProgress({ stage: 'settings-copying' });
  await seedGameFolder(mcDir, kezGameDir, signal);
  const mods = await during('MOD_DOWNLOAD_FAILED', bringMods(install, mcVersion, preparing));
  const installedCslVersion = await addSkins(kezGameDir, mcVersion, preparing);
  signal.throwIfAborted();
  const adding = addKezProfile(mcDir, mcVersion, installedFabricVersion);
  await during('FABRIC_INSTALL_FAILED', adding);
  return {
    installedFabricVersion,
    installedCslVersion,
    installedMcVersion: mcVersion,
    ...(mods && { modLinkSummary: summaryOf(mods) }),
  };
}

/** Undefined where the mods stay behind: the game can be played without them. */
async function bringMods(
  { id, path }: McInstall,
  targetMc: string,
  { signal, reportProgress }: Preparing,
): Promise<LinkManifest | undefined> {
  const key = linkManifestKey(id, targetMc);
  try {
    const manifest = await linkMods({
      mcDir: path,
      kezGameDir: kezGameDirFor(path, targetMc),
      targetMc,
      prior: (await setupState.read()).linkManifests[key],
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
  { signal, skinServerBaseUrl, reportProgress }: Preparing,
): Promise<string> {
  const progress = (pct: number) => reportProgress({ stage: 'mod-downloading', pct });
  progress(0);
  const fetching = fetchSkinMod({ mcVersion, signal, progress });
  const mod = await during('MOD_DOWNLOAD_FAILED', fetching);
  signal.throwIfAborted();
  reportProgress({ stage: 'mod-placing' });
  await allOrNothing(async (changes) => {
    await during('WIZARD_PERMISSION_DENIED', placeSkinMod(gameDir, mod, changes));
    reportProgress({ stage: 'config-writing' });
    await during('WIZARD_PERMISSION_DENIED', setSkinSource(gameDir, skinServerBaseUrl, changes));
  });
  return mod.version;
}
