import { codeOf } from '#shared/codedError';
import type { AvatarList, LibraryAvatar } from '#shared/faces/avatarLibrary';
import { AVATAR_ZIP_MAX_BYTES } from '#shared/faces/storedAvatar';
import { downloadCapped } from '../../hosted/transfers';
import { sha256Of } from '../../service/sha256';
import { capture } from '../../telemetry/analytics';
import { BadArchiveError } from '../readModel';
import { getAvatarManifest, importAvatarZip, removeAvatar } from '../store';
import { isRefused, refuse } from './refused';
import { LibraryError } from './service';
import { megabytes } from './upload';

/** What the user brought meanwhile takes the place of whatever was to happen here. */
export function unlessReplaced(error: unknown): void {
  if (codeOf(error) !== 'AVATAR_CHANGED') throw error;
}

/**
 * Has the model on this device be the one that plays. Only copies of the library's come and go: a
 * model that the user brought stays.
 */
export async function followPlaying(
  characterId: string,
  list: AvatarList | null,
  avatar: LibraryAvatar | undefined,
): Promise<void> {
  if (!avatar) return;
  const stored = await getAvatarManifest(characterId);
  const isModel = avatar.kind === 'live2d' || avatar.kind === 'rig';
  if (stored && !stored.library) return;
  if (!isModel) {
    if (stored) await removeAvatar(characterId, { over: stored }).catch(unlessReplaced);
    return;
  }
  const { id, rev, kind, url } = avatar;
  if (stored?.library?.avatarId === id && stored.library.rev === rev) return;
  if (await isRefused(avatar)) return;
  if (!url) throw new LibraryError('server');

  const begunAt = Date.now();
  const zip = await downloadCapped(url, AVATAR_ZIP_MAX_BYTES);
  if (avatar.sha256 && sha256Of(zip) !== avatar.sha256) {
    await refuse(avatar);
    throw new LibraryError('hash_mismatch');
  }
  try {
    await importAvatarZip(characterId, zip, { over: stored, library: { avatarId: id, rev } });
  } catch (error) {
    if (codeOf(error) === 'AVATAR_CHANGED') return;
    // A full disk says nothing about the model.
    if (error instanceof BadArchiveError) await refuse(avatar);
    throw new LibraryError('import_failed');
  }
  if (list?.is_owner) return;
  capture('avatar_downloaded_shared', {
    character_id: characterId,
    kind,
    mb: megabytes(zip.length),
    ms: Date.now() - begunAt,
  });
}
