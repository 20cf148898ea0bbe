import { join } from 'node:path';
import type { StartMinecraftResult } from '#shared/minecraft/installs';
import { supportedVersions } from '#shared/minecraft/versions';
import { logger } from '../../../service/log';
import { pathExists, thisMachine } from '../../machine';
import { vanillaPath } from './folders';
import { isLauncherRunning, launcherCandidates, openFirst } from './launcher';
import {
  byLastUse,
  type FabricProfile,
  LAUNCHER_PROFILE_FILES,
  listFabricProfiles,
  markProfileSelected,
  readProfilesFile,
  writeProfilesFile,
} from './launcherProfiles';
import { readProfiles } from './scan';
import { findSkinMod } from './skinMod';

interface FoundProfile extends FabricProfile {
  /** Every file that has this profile, and its key there. */
  entries: { file: string; key: string }[];
}

/** Opens the official launcher and selects a profile that companions can join. */
export async function startMinecraft(
  { mcVersion }: { mcVersion?: string } = {},
  machine = thisMachine(),
): Promise<StartMinecraftResult> {
  let profileName: string | undefined;
  try {
    const mcDir = vanillaPath(machine);
    const profile = (await pathExists(mcDir)) && (await findKezProfile(mcDir, mcVersion));
    if (!profile) return { ok: false, reason: 'no_profile' };
    profileName = profile.name;
    const candidates = await launcherCandidates(machine, mcDir);
    const alreadyOpen = (await isLauncherRunning(machine.platform)) || !(await select(profile));
    if (candidates.length === 0) return { ok: false, reason: 'no_launcher', profileName };
    const { kind, via } = await openFirst(candidates);
    logger.info(`mcLauncher: opened ${kind} launcher (${via}) with Minecraft ${profile.mcVersion}`);
    return { ok: true, profileName, mcVersion: profile.mcVersion, launcher: kind, alreadyOpen };
  } catch (error) {
    const detail = (error as Error).message;
    logger.warn(`mcLauncher: could not open a launcher: ${detail}`);
    return { ok: false, reason: 'launch_failed', ...(profileName && { profileName }), detail };
  }
}

/** Returns the profile of the preferred version, or the one that was played last. */
export async function findKezProfile(
  mcDir: string,
  preferred?: string,
): Promise<FoundProfile | undefined> {
  const found = new Map<string, FoundProfile>();
  for (const [index, document] of (await readProfiles(mcDir)).entries()) {
    const file = join(mcDir, LAUNCHER_PROFILE_FILES[index] as string);
    for (const profile of document ? listFabricProfiles(document, mcDir) : []) {
      const { key, mcVersion, gameDir, lastUsed } = profile;
      const identity = `${mcVersion}\0${gameDir}`;
      const known = found.get(identity);
      if (known) {
        known.entries.push({ file, key });
        known.lastUsed = [known.lastUsed, lastUsed].sort().at(-1) ?? null;
      } else if (supportedVersions.includes(mcVersion) && (await findSkinMod(gameDir)).installed) {
        found.set(identity, { ...profile, entries: [{ file, key }] });
      }
    }
  }
  const isOurs = ({ name }: FabricProfile) => Number(/^kez\b/i.test(name));
  return [...found.values()].sort(
    (a, b) =>
      Number(b.mcVersion === preferred) - Number(a.mcVersion === preferred) ||
      byLastUse(a, b) ||
      isOurs(b) - isOurs(a),
  )[0];
}

/** Selects the profile in every file. Returns `false` if one couldn't be changed. */
async function select({ entries }: FoundProfile): Promise<boolean> {
  let isSelected = true;
  for (const { file, key } of entries) {
    try {
      const document = await readProfilesFile(file);
      if (document && markProfileSelected(document, key, new Date())) {
        await writeProfilesFile(file, document);
      }
    } catch (error) {
      logger.warn(`mcLauncher: could not select the profile: ${(error as Error).message}`);
      isSelected = false;
    }
  }
  return isSelected;
}
