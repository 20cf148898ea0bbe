import { basename, isAbsolute, join, relative, resolve } from 'node:path';
import { CodedError } from '#shared/codedError';
import { isRecord, parseObjectText } from '#shared/json';
import { compareMcVersions, MC_JOINABLE } from '#shared/minecraft/versions';
import { readIfThere } from '../../../storage/files';
import { comparablePath, namesIn, pathExists } from '../../machine';
import { writeGameFile } from '../../writeGameFile';

// The official launcher keeps what can be played in a file of the player's. We add a profile of our
// own for each version of the game, and leave everything else as it is.

/** Of the classic launcher, and of the one from the Microsoft Store. */
export const LAUNCHER_PROFILE_FILES = [
  'launcher_profiles.json',
  'launcher_profiles_microsoft_store.json',
] as const;

export type ProfilesDocument = Record<string, unknown>;

export interface FabricProfile {
  key: string;
  name: string;
  mcVersion: string;
  /** Absolute. */
  gameDir: string;
  lastUsed: string | null;
}

const FABRIC_VERSION_ID = /^fabric-loader-(\d+\.\d+\.\d+)-(\d+\.\d+(?:\.\d+)?)$/;

export const fabricVersionId = (loaderVersion: string, mcVersion: string) =>
  `fabric-loader-${loaderVersion}-${mcVersion}`;

export function parseFabricVersionId(id: unknown) {
  const [, loaderVersion, mcVersion] = FABRIC_VERSION_ID.exec(`${id}`) ?? [];
  return loaderVersion && mcVersion ? { loaderVersion, mcVersion } : null;
}

/** Null for a missing file; rejects where it can't be read or understood. */
export async function readProfilesFile(file: string): Promise<ProfilesDocument | null> {
  const text = await readIfThere(file);
  if (text === undefined) return null;
  const document = parseObjectText(text);
  if (!document) throw new CodedError('PROFILES_DAMAGED', `${basename(file)} is not a JSON object`);
  return document;
}

export const writeProfilesFile = (file: string, document: ProfilesDocument): Promise<void> =>
  writeGameFile(file, JSON.stringify(document, null, 2));

export async function existingProfileFiles(mcDir: string): Promise<string[]> {
  const files = LAUNCHER_PROFILE_FILES.map((name) => join(mcDir, name));
  const there = await Promise.all(files.map((file) => pathExists(file)));
  return files.filter((_file, index) => there[index]);
}

/** Where the game runs that companions join: apart from the player's own, for each version. */
export const kezGameDirFor = (mcDir: string, mcVersion: string) => join(mcDir, 'kez', mcVersion);

/** Returns the versions that have such a folder, the newest first. */
export async function versionsWithKezDir(mcDir: string): Promise<string[]> {
  const names = await namesIn(join(mcDir, 'kez'));
  return MC_JOINABLE.filter((version) => names.includes(version)).toReversed();
}

const filled = (value: unknown): string | null =>
  typeof value === 'string' && value.trim() ? value : null;

function profileGameDir(mcDir: string, profile: ProfilesDocument): string {
  const gameDir = filled(profile.gameDir);
  return gameDir ? resolve(mcDir, gameDir.trim()) : mcDir;
}

const samePath = (a: string, b: string) => comparablePath(a) === comparablePath(b);

/** A profile that plays one version in the folder of another would find the wrong mods there. */
export function inOtherVersionKezDir(mcDir: string, gameDir: string, mcVersion: string): boolean {
  const inside = relative(join(mcDir, 'kez'), gameDir);
  return !isAbsolute(inside) && /^\d+\.\d+(\.\d+)?$/.test(inside) && inside !== mcVersion;
}

export const profilesIn = ({ profiles }: ProfilesDocument): [string, ProfilesDocument][] =>
  isRecord(profiles)
    ? Object.entries(profiles).filter((entry): entry is [string, ProfilesDocument] =>
        isRecord(entry[1]),
      )
    : [];

/** As the launcher marks profiles that nobody has played yet. */
const NEVER = new Date(0).toISOString();

interface KezProfile {
  mcDir: string;
  mcVersion: string;
  versionId: string;
  profileName: string;
  gameDir: string;
  /** The address of a picture; without one, the launcher chooses. */
  icon?: string;
  now: Date;
}

/**
 * Adds our profile for a version, or brings it up to date, and returns its key. The launcher goes on
 * to show the profile that the player has selected or played last.
 */
export function upsertKezProfile(
  document: ProfilesDocument,
  { mcDir, mcVersion, versionId, profileName, gameDir, icon, now }: KezProfile,
): string {
  const isOurs = ([, profile]: [string, ProfilesDocument]) => {
    const played = parseFabricVersionId(profile.lastVersionId)?.mcVersion ?? mcVersion;
    return (
      filled(profile.gameDir) !== null &&
      samePath(profileGameDir(mcDir, profile), gameDir) &&
      played === mcVersion
    );
  };
  const profiles = isRecord(document.profiles) ? document.profiles : {};
  const key = profilesIn(document).find(isOurs)?.[0] ?? `kez-${mcVersion}`;
  const old = isRecord(profiles[key]) ? profiles[key] : {};
  document.profiles = profiles;
  profiles[key] = {
    ...old,
    name: profileName,
    type: 'custom',
    created: typeof old.created === 'string' ? old.created : now.toISOString(),
    lastUsed: typeof old.lastUsed === 'string' ? old.lastUsed : NEVER,
    ...(icon && { icon }),
    lastVersionId: versionId,
    gameDir,
  };
  return key;
}

/** False where there is no such profile. */
export function markProfileSelected(document: ProfilesDocument, key: string, now: Date): boolean {
  const profile = profilesIn(document).find(([name]) => name === key)?.[1];
  if (!profile) return false;
  profile.lastUsed = now.toISOString();
  if (typeof document.selectedProfile === 'string') document.selectedProfile = key;
  return true;
}

export function listFabricProfiles(document: ProfilesDocument, mcDir: string): FabricProfile[] {
  return profilesIn(document).flatMap(([key, profile]) => {
    const mcVersion = parseFabricVersionId(profile.lastVersionId)?.mcVersion;
    const gameDir = profileGameDir(mcDir, profile);
    if (!mcVersion || inOtherVersionKezDir(mcDir, gameDir, mcVersion)) return [];
    const lastUsed = typeof profile.lastUsed === 'string' ? profile.lastUsed : null;
    return [{ key, name: filled(profile.name) ?? key, mcVersion, gameDir, lastUsed }];
  });
}

/** Sorts the profile that was played last first; of those that nobody has played, the newest version. */
export const byLastUse = (a: FabricProfile, b: FabricProfile): number =>
  (b.lastUsed ?? NEVER).localeCompare(a.lastUsed ?? NEVER) ||
  compareMcVersions(b.mcVersion, a.mcVersion);
