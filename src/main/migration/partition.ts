import { existsSync, statSync } from 'node:fs';
import { cp, mkdir, readdir, rename, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { codeOf } from '#shared/codedError';
import { paths } from '../profile/paths';
import { getActiveScope, profileRootFor, userDataRoot } from '../profile/scope';
import { logger } from '../service/log';
import { renameWithRetry } from '../storage/durable';
import { writeJson } from '../storage/files';
import { record } from '../storage/record';

const PARTITIONED_ENTRIES = [
  'config.json',
  'api_key.bin',
  'characters',
  'skins',
  'portraits',
  'memory',
  'sync-queue.json',
  'defaults-seeded.json',
  'migration-modal-shown.json',
] as const;

/** What a start failed to move, with the profile it belongs to: another may be active by the next. */
const RestSchema = z.object({
  scope: z.string().optional(),
  entries: z.array(z.enum(PARTITIONED_ENTRIES)).default([...PARTITIONED_ENTRIES]),
});

const restPath = () => join(userDataRoot(), 'profiles-partition-rest.json');
const unmoved = record(restPath, RestSchema);

/**
 * Moves what an installation from before there were profiles kept into the active profile, once.
 * Entries that can't be moved now are tried again at the next start.
 */
export async function migrateGlobalToProfile(): Promise<void> {
  if (existsSync(paths.partitionMarkerPath())) return;
  const rest = await unmoved.read();
  const scope = rest.scope ?? getActiveScope();
  await mkdir(profileRootFor(scope), { recursive: true });

  const failed: typeof rest.entries = [];
  let movedCount = 0;
  for (const name of rest.entries) {
    try {
      if (await moveEntry(name, scope, rest.scope !== undefined)) movedCount++;
    } catch (error) {
      failed.push(name);
      logger.warn(`partition: failed to move ${name}: ${(error as Error).message}`);
    }
  }

  if (failed.length > 0) {
    await unmoved.change(() => ({ scope, entries: failed }));
    return;
  }
  const marker = { version: 1, partitionedAt: new Date().toISOString(), movedCount };
  await writeJson(paths.partitionMarkerPath(), marker);
  await rm(restPath(), { force: true });
  log(
    movedCount > 0
      ? `completed: ${movedCount} entries → profiles/${scope}`
      : 'fresh install — nothing to move',
  );
}

const log = (message: string) => logger.info(`partition: ${message}`);

async function moveEntry(name: string, scope: string, again: boolean): Promise<boolean> {
  const source = join(userDataRoot(), name);
  const target = join(profileRootFor(scope), name);
  if (!existsSync(source)) return false;
  // The start that failed went on with new folders in the profile: those are filled up.
  const moved = again || !existsSync(target) ? await moveMissing(source, target) : false;
  log(
    moved
      ? `moved ${name} → profiles/${scope}/${name}`
      : `target already exists, leaving global copy in place: ${name}`,
  );
  return moved;
}

/** Moves what the target lacks and leaves what it has; whether anything was moved. */
export async function moveMissing(source: string, target: string): Promise<boolean> {
  if (!existsSync(target)) {
    await move(source, target);
    return true;
  }
  if (!statSync(source).isDirectory() || !statSync(target).isDirectory()) return false;
  let moved = false;
  for (const name of await readdir(source)) {
    if (await moveMissing(join(source, name), join(target, name))) moved = true;
  }
  return moved;
}

/**
 * What lies on another disk, or what another program holds open, can still be copied. It shouldn't
 * wait for the next start: by then the profile has new settings, which would stay.
 */
const COPIED_INSTEAD = ['EXDEV', 'EBUSY', 'EPERM', 'EACCES'];

async function move(source: string, target: string): Promise<void> {
  try {
    await renameWithRetry(source, target);
  } catch (error) {
    if (!COPIED_INSTEAD.includes(codeOf(error) ?? '')) throw error;
    await moveByCopy(source, target);
  }
}

async function moveByCopy(source: string, target: string): Promise<void> {
  // Half a copy must never pass for the whole, so it gets its name last.
  const copy = `${target}.moving`;
  try {
    await rm(copy, { recursive: true, force: true });
    await cp(source, copy, { recursive: true });
    await rename(copy, target);
  } catch (error) {
    await rm(copy, { recursive: true, force: true }).catch(() => {});
    throw error;
  }
  await rm(source, { recursive: true, force: true }).catch((error: Error) =>
    logger.warn(`partition: the old copy of ${source} is still there: ${error.message}`),
  );
}
