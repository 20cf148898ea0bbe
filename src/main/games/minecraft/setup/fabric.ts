import { createHash } from 'node:crypto';
import { readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { logger } from '../../../service/log';
import { readObject } from '../../../storage/files';
import { writeGameFile } from '../../writeGameFile';
import { fabricVersionId } from '../installs/launcherProfiles';
import { runFabricInstaller } from './fabricInstaller';
import {
  asFabricVersion,
  chooseLoader,
  FabricOutOfReach,
  type FabricVersion,
  fetchFabricVersion,
  type Library,
  libraryPath,
} from './fabricMeta';
import { fabricMirrors, fetchJar, isJar } from './services';

const DOWNLOAD_MS = 60_000;
/** What hasn't come by then is left to the launcher. */
const LIBRARIES_MS = 60_000;

interface Install {
  mcDir: string;
  mcVersion: string;
  signal: AbortSignal;
  progress: (pct: number) => void;
}

/**
 * Puts the game's version with Fabric beside those that are there, and answers with the version of
 * Fabric. One that is there already stays as it is.
 */
export async function installFabric({
  mcDir,
  mcVersion,
  signal,
  progress,
}: Install): Promise<string> {
  let loaderVersion: string | undefined;
  try {
    loaderVersion = await chooseLoader(mcVersion, signal);
    progress(10);
    const version =
      (await readFabricVersion(mcDir, mcVersion, loaderVersion)) ??
      (await addFabricVersion(mcDir, await fetchFabricVersion(mcVersion, loaderVersion, signal)));
    await fetchLibraries(version.libraries, { mcDir, signal, progress });
    return loaderVersion;
  } catch (error) {
    if (!(error instanceof FabricOutOfReach)) throw error;
    logger.warn(`fabricInstaller: ${error.message}; trying the Java installer fallback`);
    return runFabricInstaller({ mcDir, mcVersion, loaderVersion, cause: error, signal });
  }
}

const versionFile = (mcDir: string, id: string, extension: 'json' | 'jar') =>
  join(mcDir, 'versions', id, `${id}.${extension}`);

/** Undefined where it isn't there, or isn't whole. */
async function readFabricVersion(
  mcDir: string,
  mcVersion: string,
  loaderVersion: string,
): Promise<FabricVersion | undefined> {
  const file = versionFile(mcDir, fabricVersionId(loaderVersion, mcVersion), 'json');
  return asFabricVersion(await readObject(file), mcVersion, loaderVersion);
}

async function addFabricVersion(mcDir: string, version: FabricVersion): Promise<FabricVersion> {
  const file = versionFile(mcDir, version.id, 'json');
  await writeGameFile(file, JSON.stringify(version, null, 2));
  // A copy of the game that the launcher makes anew; some installers left an empty one.
  await rm(versionFile(mcDir, version.id, 'jar'), { force: true }).catch(() => {});
  return version;
}

async function fetchLibraries(
  libraries: readonly Library[],
  { mcDir, signal, progress }: Omit<Install, 'mcVersion'>,
): Promise<void> {
  const until = Date.now() + LIBRARIES_MS;
  let left = 0;
  for (const [index, library] of libraries.entries()) {
    // Their downloads take most of the time.
    progress(40 + Math.round((50 * index) / libraries.length));
    if (!(await fetchLibrary(mcDir, library, until, signal))) left++;
  }
  logger.info(`fabricInstaller: ${left} of ${libraries.length} libraries left for the launcher`);
}

/** False where it couldn't be had, or not in time. */
async function fetchLibrary(
  mcDir: string,
  { name, url, sha1 }: Library,
  until: number,
  signal: AbortSignal,
): Promise<boolean> {
  const path = libraryPath(name);
  const target = join(mcDir, 'libraries', path);
  const isRight = (jar: Buffer) =>
    sha1 ? createHash('sha1').update(jar).digest('hex') === sha1.toLowerCase() : isJar(jar);
  const check = (jar: Buffer) => {
    if (!isRight(jar)) throw new Error('sha1 mismatch');
  };
  const old = await readFile(target).catch(() => null);
  if (old && isRight(old)) return true;

  const own = url ? [url.replace(/\/?$/, '/')] : [];
  for (const base of new Set([...own, ...fabricMirrors().map(({ maven }) => maven)])) {
    signal.throwIfAborted();
    const ms = Math.min(DOWNLOAD_MS, until - Date.now());
    if (ms <= 0) return false;
    try {
      const jar = await fetchJar(base + path, { ms, signal, check });
      await writeGameFile(target, jar);
      return true;
    } catch (error) {
      signal.throwIfAborted();
      logger.warn(`fabricInstaller: prefetch of ${name} failed: ${(error as Error).message}`);
    }
  }
  return false;
}
