import { mkdir, readdir, rm, rmdir } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { isBuiltIn } from '#shared/builtIns';
import { msg } from '#shared/i18n/message';
import { updateConfig } from '../config/store';
import { accountSwitchingError, profileCheck } from '../profile/barrier';
import { memoryFilesIn, paths, pathsOf, RECOVERY_BACKUP } from '../profile/paths';
import { accountOf, getActiveScope } from '../profile/scope';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';
import { withFileLock, withFileLocks } from '../storage/fileLock';
import { removeAll } from '../storage/files';
import { removeFile } from './characterFile';
import {
  getCharacter,
  patchCharacter,
  removeCharacter,
  storedIds,
  unlessMissing,
} from './characters';
import { storedObjectsOf } from './cloud/characterImages';
import { enqueueDelete, isForeignOwned } from './cloud/syncQueue';
import { pauseCompanionWork } from './liveWork';
import { refuseWhilePlaying } from './playing';
import { removePortraits } from './portraits/files';

const gone = new Listeners<string>('companions taken away');
/** Tells of each companion that the user has no more on this device, or on the home screen. */
export const onCompanionGone = gone.add.bind(gone);

/** Forgets everything said and noted; documents, avatar, portraits and room stay. */
export async function resetMemoryForCharacter(id: string): Promise<void> {
  refuseWhilePlaying(
    id,
    msg('Cannot reset memory of the currently summoned character. Stop first.'),
  );
  const memoryDir = paths.memoryDir(id);
  const clipsDir = join(paths.clipsDir(), id);
  const stats = patchCharacter(id, (it) => ({ ...it, last_launched: null, playtime_ms: 0 }));
  stats.catch((error) => logger.warn(`reset stats failed for ${id}: ${error.message}`));
  await pauseCompanionWork(memoryDir, async () => {
    await removeMemory(memoryDir);
    await removeRecordings(id, clipsDir);
    const isThere = await stats.then(
      (character) => character !== null,
      () => true,
    );
    if (isThere) await mkdir(memoryDir, { recursive: true });
  });
}

/** Forgets what was said with companions who have left, and who would know it once invited again. */
export async function forgetDeparted(): Promise<void> {
  const isOpen = profileCheck();
  const memories = join(paths.profileRoot(), 'memory');
  const [remembering, here] = await Promise.all([namesIn(memories), storedIds()]);
  for (const id of remembering.filter((id) => !here.includes(id))) {
    // The next account may know the same companions.
    if (!isOpen()) throw accountSwitchingError();
    await resetMemoryForCharacter(id);
  }
}

/** Removes a companion as its user asks: a built-in one only leaves the home screen. */
export async function removeForUser(id: string): Promise<void> {
  // One that can't be read may go too.
  const character = await getCharacter(id).catch(() => undefined);
  if (character === null) throw new Error('Character not found.');
  refuseWhilePlaying(id, msg('Cannot delete the currently summoned character. Stop first.'));
  if (!character || !isBuiltIn(character)) return deleteCharacter(id);
  await pauseCompanionWork(paths.memoryDir(id), () =>
    updateConfig((config) => ({
      ...config,
      added_default_ids: config.added_default_ids.filter((added) => added !== id),
      added_world_ids: config.added_world_ids.filter((added) => added !== id),
    })),
  );
  gone.notify(id);
}

/** Deletes a companion and all that this device keeps of it. */
export async function deleteCharacter(id: string): Promise<void> {
  const scope = getActiveScope();
  const memoryDir = paths.memoryDir(id);
  const clipsDir = join(paths.clipsDir(), id);
  const characterPath = paths.characterPath(id);
  const indexPath = paths.indexPath();
  const portraitDirs = [paths.portraitsDir(), paths.portraitCacheDir()];
  const belongings = [
    paths.characterPortraitPath(id),
    paths.skinPngPath(id),
    paths.knowledgeDir(id),
    paths.avatarSwapDir(id),
    paths.avatarsDir(id),
  ];
  const roomPath = paths.kezlinkRoomPath(id);
  await pauseCompanionWork(memoryDir, async () => {
    for (const folder of portraitDirs) await removePortraits(folder, id);
    await removeMemory(memoryDir);
    await removeRecordings(id, clipsDir);
    for (const path of belongings) {
      await withFileLock(path, () => removeAll(path));
    }
    await withFileLock(roomPath, () => removeFile(roomPath));
    await deleteFromCloud(id, scope).catch((error) =>
      logger.warn(`cloud delete enqueue failed for ${id}: ${error.message}`),
    );
    // Last: as long as something is left, the companion is there to be deleted again.
    await removeCharacter(characterPath, indexPath);
  });
  gone.notify(id);
}

/**
 * Takes somebody else's companion off this device. What they remember and were given stays, should
 * they be invited again.
 */
export async function removeLocalCopy(id: string): Promise<void> {
  const { memoryDir, characterPath, indexPath, portraitsDir, skinPngPath } = pathsOf(
    getActiveScope(),
  );
  await pauseCompanionWork(memoryDir(id), async () => {
    await removePortraits(portraitsDir(), id);
    await rm(skinPngPath(id), { force: true });
    await removeCharacter(characterPath(id), indexPath());
  });
  gone.notify(id);
}

async function deleteFromCloud(id: string, scope: string): Promise<void> {
  const account = accountOf(scope);
  const character = await getCharacter(id, scope).catch(() => null);
  if (!account || (character && (character.is_default || isForeignOwned(character, scope)))) return;
  await enqueueDelete(id, storedObjectsOf(account, id), scope);
}

async function removeMemory(folder: string): Promise<void> {
  // In the turn of the files that are still written to, or what they held would come back.
  await withFileLocks(memoryFilesIn(folder), async () => {
    await removeBackups(folder);
    await removeAll(folder);
  });
}

/** The videos that she kept of a shared screen, and the logs of games and shares, which quote her. */
async function removeRecordings(id: string, clipsDir: string): Promise<void> {
  await removeAll(clipsDir);
  const logsDir = paths.logsDir();
  for (const log of await namesIn(logsDir)) {
    if (log.includes(id)) await rm(join(logsDir, log), { force: true });
  }
}

const namesIn = (folder: string) => readdir(folder).catch(unlessMissing);

/** What recoveries have kept of a memory. */
async function removeBackups(folder: string): Promise<void> {
  const profile = join(folder, '../..');
  const kept = (await readdir(profile)).filter((name) => name.startsWith(RECOVERY_BACKUP));
  for (const backup of kept.map((name) => join(profile, name))) {
    await removeAll(join(backup, basename(folder)));
    // Others may have been recovered at the same time.
    await rmdir(backup).catch(() => {});
  }
}
