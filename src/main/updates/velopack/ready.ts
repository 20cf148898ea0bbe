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

/** A version with its downloaded package. */
export interface LocalUpdate {
  version: string;
  packagePath: string;
}

export const updateAt = ({ packagesDir }: VelopackPaths, version: string): LocalUpdate => ({
  version,
  packagePath: join(packagesDir, windowsPackageName(version)),
});

/** Returns the newest unpacked version, from any run. Deletes it if the signature check fails. */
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

/** Verifies that a package is complete, signed by us, and not older than this version. */
export async function verifyOrigin({ version, packagePath }: LocalUpdate): Promise<Verdict> {
  const signature = await readIfThere(packagePath + SIGNATURE_SUFFIX).catch(() => undefined);
  return verifyRelease(packagePath, signature ?? '', { version, installed: app.getVersion() });
}

async function verifyUpdate({ stageDir }: VelopackPaths, update: LocalUpdate): Promise<Verdict> {
  const origin = await verifyOrigin(update);
  return origin.ok ? verifyPackage(stageDir, update.version, update.packagePath) : origin;
}

/** Deletes a version and all its files. */
export async function discardUpdate(
  { stageDir }: VelopackPaths,
  { version, packagePath }: LocalUpdate,
  why: string,
): Promise<void> {
  log(`update ${version} ${why}; deleting it`);
  const unpacked = join(stageDir, `v${version}`);
  // Delete the marks first, so that an incomplete version isn't used.
  const marks = [`${unpacked}.ok`, `${unpacked}.sig`];
  for (const path of [...marks, packagePath, packagePath + SIGNATURE_SUFFIX, unpacked]) {
    await rm(path, { recursive: true, force: true }).catch((error: Error) =>
      log(`could not delete ${basename(path)}: ${error.message}`),
    );
  }
}
