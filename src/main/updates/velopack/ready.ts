import { rm } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { app } from 'electron';
import semver from 'semver';
import { SIGNATURE_SUFFIX } from '#shared/releaseSignature';
import { windowsPackageName } from '#shared/windowsPackage';
import { readIfThere } from '../../storage/files';
import { type Verdict, verifyRelease } from '../signature';
import type { VelopackPaths } from './installPaths';
import { log } from './log';
import { verifyPackage } from './publisher/verifyPackage';
import { unpackedVersions } from './unpacked';

/** A version, and where its package lies on this device. */
export interface LocalUpdate {
  version: string;
  packagePath: string;
}

export const updateAt = ({ packagesDir }: VelopackPaths, version: string): LocalUpdate => ({
  version,
  packagePath: join(packagesDir, windowsPackageName(version)),
});

/** What waits to be applied, whichever run has fetched it. What fails its check is deleted. */
export async function readyUpdate(paths: VelopackPaths): Promise<LocalUpdate | null> {
  const versions = unpackedVersions(paths.stageDir).filter((it) => semver.valid(it));
  const version = versions.sort(semver.rcompare)[0];
  if (!version || !semver.gt(version, app.getVersion())) return null;
  const ready = updateAt(paths, version);
  const verdict = await verifyUpdate(paths, ready);
  if (verdict.ok) return ready;
  await discardUpdate(paths, ready, `failed its signature check (${verdict.reason})`);
  return null;
}

/** Whether a package is a release of ours, whole, and no older than this one. */
export async function verifyOrigin({ version, packagePath }: LocalUpdate): Promise<Verdict> {
  const signature = await readIfThere(packagePath + SIGNATURE_SUFFIX).catch(() => undefined);
  return verifyRelease(packagePath, signature ?? '', { version, installed: app.getVersion() });
}

async function verifyUpdate({ stageDir }: VelopackPaths, update: LocalUpdate): Promise<Verdict> {
  const ours = await verifyOrigin(update);
  return ours.ok ? verifyPackage(stageDir, update.version, update.packagePath) : ours;
}

/** Removes a version with all that lies here of it. */
export async function discardUpdate(
  { stageDir }: VelopackPaths,
  { version, packagePath }: LocalUpdate,
  why: string,
): Promise<void> {
  log(`update ${version} ${why}; deleting it`);
  const unpacked = join(stageDir, `v${version}`);
  // The mark first: without it, nobody takes the rest for a whole version.
  const marks = [`${unpacked}.ok`, `${unpacked}.sig`];
  for (const path of [...marks, packagePath, packagePath + SIGNATURE_SUFFIX, unpacked]) {
    await rm(path, { recursive: true, force: true }).catch((error: Error) =>
      log(`could not delete ${basename(path)}: ${error.message}`),
    );
  }
}
