import { mkdir, readdir, rm, rmdir } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { isBuiltIn } from '#shared/builtIns';
import { FAILURE_TEXTS } from '#shared/failureTexts';
import { msg } from '#shared/i18n/message';
import { updateConfig } from '../config/store';
import { accountSwitchingError, profileCheck } from '../profile/barrier';
import { memoryFilesIn, notesIn, paths, pathsOf, RECOVERY_BACKUP } from '../profile/paths';
import { accountOf, getActiveScope } from '../profile/scope';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';
import { withFileLock, withFileLocks } from '../storage/fileLock';
import { removeAll } from '../storage/files';
import { noteUsable } from '../storage/troubles';
import { removeFile } from './characterFile';
import {
  emptyIfMissing,
  getCharacter,
  patchCharacter,
  removeCharacter,
  storedIds,
} from './characters';
import { storedObjectsOf } from './cloud/characterImages';
import { enqueueDelete, isForeignOwned } from './cloud/syncQueue';
import { pauseCompanionWork } from './liveWork';
import { refuseWhilePlaying } from './playing';
import { removePortraits } from './portraits/files';

const gone = new Listeners<string>('companions taken away');
/** Notifies listeners when a companion was deleted, or removed from the home screen. */
export const onCompanionGone = gone.add.bind(gone);

/**
 * Deletes a companion's memory and conversations. Her documents, avatar, portraits and room stay.
 */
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

/** Deletes the memories of companions that were removed, which would know them if added again. */
export async function forgetDeparted(): Promise<void> {
  const isOpen = profileCheck();
  const memories = join(paths.profileRoot(), 'memory');
  const [remembering, here] = await Promise.all([namesIn(memories), storedIds()]);
  for (const id of remembering.filter((id) => !here.includes(id))) {
    // Another account may have companions with the same ids.
    if (!isOpen()) throw accountSwitchingError();
    await resetMemoryForCharacter(id);
  }
}

/** Removes a companion for the user. A built-in one only leaves the home screen. */
export async function removeForUser(id: string): Promise<void> {
  // A companion that can't be read may be deleted too.
  const character = await getCharacter(id).catch(() => undefined);
  if (character === null) throw new Error(FAILURE_TEXTS.noCharacter);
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

/** Deletes a companion and all her data on this device. */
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
    // On a full disk, the steps above make room for this one.
    await deleteFromCloud(id, scope);
    // Delete her file last, so that the user can try again if something else fails.
    await removeCharacter(characterPath, indexPath);
  });
  gone.notify(id);
}

/**
 * Removes another user's companion from this device. Her memory and documents stay, in case she is
 * added again.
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
  const publicId = character?.public_id;
  await enqueueDelete(id, storedObjectsOf(account, id), { scope, publicId });
}

async function removeMemory(folder: string): Promise<void> {
  // Take the locks of files that are still being written, or they would appear again.
  await withFileLocks(memoryFilesIn(folder), async () => {
    await removeBackups(folder);
    await removeAll(folder);
    noteUsable(notesIn(folder));
  });
}

/**
 * Deletes the videos of shared screens, and logs of games and shares, which quote the companion.
 */
async function removeRecordings(id: string, clipsDir: string): Promise<void> {
  await removeAll(clipsDir);
  const logsDir = paths.logsDir();
  for (const log of await namesIn(logsDir)) {
    if (log.includes(id)) await rm(join(logsDir, log), { force: true });
  }
}

const namesIn = (folder: string) => readdir(folder).catch(emptyIfMissing);

/** Deletes the copies of a memory that repairs have left. */
async function removeBackups(folder: string): Promise<void> {
  const profile = join(folder, '../..');
  const kept = (await readdir(profile)).filter((name) => name.startsWith(RECOVERY_BACKUP));
  for (const backup of kept.map((name) => join(profile, name))) {
    await removeAll(join(backup, basename(folder)));
    // This fails if the folder also has copies of other companions.
    await rmdir(backup).catch(() => {});
  }
}
