import { basename, isAbsolute, join, relative, resolve } from 'node:path';
import { CodedError } from '#shared/codedError';
import { isRecord, parseObjectText } from '#shared/json';
import { compareMcVersions, MC_JOINABLE } from '#shared/minecraft/versions';
import { readIfThere } from '../../../storage/files';
import { comparablePath, namesIn, pathExists } from '../../machine';
import { writeGameFile } from '../../writeGameFile';

// The official launcher keeps its profiles in a file. We add one profile for each version of the
// game, and change nothing else.

/** The files of the classic launcher and of the one from the Microsoft Store. */
export const LAUNCHER_PROFILE_FILES = [
  'launcher_profiles.json',
  'launcher_profiles_microsoft_store.json',
] as const;

export type ProfilesDocument = Record<string, unknown>;

export interface FabricProfile {
  key: string;
  name: string;
  mcVersion: string;
  /** An absolute path. */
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

/** Returns `null` for a missing file. Rejects if the file is unreadable or damaged. */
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
  const exists = await Promise.all(files.map((file) => pathExists(file)));
  return files.filter((_file, index) => exists[index]);
}

/**
 * Returns the game folder for playing with companions. Each version has its own, apart from the
 * player's game.
 */
export const kezGameDirFor = (mcDir: string, mcVersion: string) => join(mcDir, 'kez', mcVersion);

/** Returns the versions that have such a folder, newest first. */
export async function versionsWithKezDir(mcDir: string): Promise<string[]> {
  const names = await namesIn(join(mcDir, 'kez'));
  return MC_JOINABLE.filter((version) => names.includes(version)).toReversed();
}

const nonEmpty = (value: unknown): string | null =>
  typeof value === 'string' && value.trim() ? value : null;

function profileGameDir(mcDir: string, profile: ProfilesDocument): string {
  const gameDir = nonEmpty(profile.gameDir);
  return gameDir ? resolve(mcDir, gameDir.trim()) : mcDir;
}

const samePath = (a: string, b: string) => comparablePath(a) === comparablePath(b);

/** Whether a profile uses another version's folder, which has the wrong mods. */
export function inOtherVersionKezDir(mcDir: string, gameDir: string, mcVersion: string): boolean {
  const subfolder = relative(join(mcDir, 'kez'), gameDir);
  return !isAbsolute(subfolder) && /^\d+\.\d+(\.\d+)?$/.test(subfolder) && subfolder !== mcVersion;
}

export const profilesIn = ({ profiles }: ProfilesDocument): [string, ProfilesDocument][] =>
  isRecord(profiles)
    ? Object.entries(profiles).filter((entry): entry is [string, ProfilesDocument] =>
        isRecord(entry[1]),
      )
    : [];

/** The launcher's date for profiles that were never played. */
const NEVER = new Date(0).toISOString();

interface KezProfile {
  mcDir: string;
  mcVersion: string;
  versionId: string;
  profileName: string;
  gameDir: string;
  /** The URL of a picture. Without it, the launcher chooses one. */
  icon?: string;
  now: Date;
}

/**
 * Adds or updates our profile for a version, and returns its key. The launcher's selected profile
 * stays the same.
 */
export function upsertKezProfile(
  document: ProfilesDocument,
  { mcDir, mcVersion, versionId, profileName, gameDir, icon, now }: KezProfile,
): string {
  const isOurs = ([, profile]: [string, ProfilesDocument]) => {
    const version = parseFabricVersionId(profile.lastVersionId)?.mcVersion ?? mcVersion;
    return (
      nonEmpty(profile.gameDir) !== null &&
      samePath(profileGameDir(mcDir, profile), gameDir) &&
      version === mcVersion
    );
  };
  const profiles = isRecord(document.profiles) ? document.profiles : {};
  const key = profilesIn(document).find(isOurs)?.[0] ?? `kez-${mcVersion}`;
  const existing = isRecord(profiles[key]) ? profiles[key] : {};
  document.profiles = profiles;
  profiles[key] = {
    ...existing,
    name: profileName,
    type: 'custom',
    created: typeof existing.created === 'string' ? existing.created : now.toISOString(),
    lastUsed: typeof existing.lastUsed === 'string' ? existing.lastUsed : NEVER,
    ...(icon && { icon }),
    lastVersionId: versionId,
    gameDir,
  };
  return key;
}

/** Returns `false` if there is no such profile. */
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
    return [{ key, name: nonEmpty(profile.name) ?? key, mcVersion, gameDir, lastUsed }];
  });
}

/** Sorts by last use, newest first. Profiles that were never played sort by version. */
export const byLastUse = (a: FabricProfile, b: FabricProfile): number =>
  (b.lastUsed ?? NEVER).localeCompare(a.lastUsed ?? NEVER) ||
  compareMcVersions(b.mcVersion, a.mcVersion);
