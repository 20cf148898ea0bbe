import { existsSync, statSync } from 'node:fs';
import { cp, mkdir, readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { codeOf } from '#shared/codedError';
import { paths } from '../profile/paths';
import { getActiveScope, profileRootFor, userDataRoot } from '../profile/scope';
import { logger } from '../service/log';
import { NEW_FOLDER_DELAYS_MS, renameWithRetry } from '../storage/durable';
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

/** The entries that are still to be moved, and their profile. Another one may be open next time. */
const RestSchema = z.object({
  scope: z.string().optional(),
  entries: z.array(z.enum(PARTITIONED_ENTRIES)).default([...PARTITIONED_ENTRIES]),
});

const restPath = () => join(userDataRoot(), 'profiles-partition-rest.json');
const unmoved = record(restPath, RestSchema);

/**
 * Moves the data of an installation from before profiles existed into the open profile, once.
 * Failed entries are tried again at the next start.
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

async function moveEntry(name: string, scope: string, isRetry: boolean): Promise<boolean> {
  const source = join(userDataRoot(), name);
  const target = join(profileRootFor(scope), name);
  if (!existsSync(source)) return false;
  // After a failed attempt, the profile already has new folders. Add what they lack.
  const moved = isRetry || !existsSync(target) ? await moveMissing(source, target) : false;
  log(
    moved
      ? `moved ${name} → profiles/${scope}/${name}`
      : `target already exists, leaving global copy in place: ${name}`,
  );
  return moved;
}

/** Moves only what the target lacks. Returns whether anything was moved. */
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
 * After these errors, copy the entry: it is on another disk or in use. Waiting for the next start
 * is no solution, because the profile would have new settings by then.
 */
const COPY_AFTER = ['EXDEV', 'EBUSY', 'EPERM', 'EACCES'];

async function move(source: string, target: string): Promise<void> {
  try {
    await renameWithRetry(source, target);
  } catch (error) {
    if (!COPY_AFTER.includes(codeOf(error) ?? '')) throw error;
    await moveByCopy(source, target);
  }
}

async function moveByCopy(source: string, target: string): Promise<void> {
  // Copy to a temporary name, so that an incomplete copy is never used.
  const copy = `${target}.moving`;
  try {
    await rm(copy, { recursive: true, force: true });
    await cp(source, copy, { recursive: true });
    await renameWithRetry(copy, target, { delays: NEW_FOLDER_DELAYS_MS });
  } catch (error) {
    await rm(copy, { recursive: true, force: true }).catch(() => {});
    throw error;
  }
  await rm(source, { recursive: true, force: true }).catch((error: Error) =>
    logger.warn(`partition: the old copy of ${source} is still there: ${error.message}`),
  );
}
