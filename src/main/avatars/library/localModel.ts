import { codeOf } from '#shared/codedError';
import type { AvatarList, LibraryAvatar } from '#shared/faces/avatarLibrary';
import { AVATAR_ZIP_MAX_BYTES } from '#shared/faces/storedAvatar';
import { downloadCapped } from '../../hosted/transfers';
import { sha256Of } from '../../service/sha256';
import { capture } from '../../telemetry/analytics';
import { BadArchiveError } from '../readModel';
import { getAvatarManifest, importAvatarZip, removeAvatar } from '../store';
import { LibraryError } from './service';
import { isSkipped, skipAvatar } from './skipped';
import { megabytes } from './upload';

/** Ignores the error if the user has imported another avatar during the work: theirs stays. */
export function ignoreIfReplaced(error: unknown): void {
  if (codeOf(error) !== 'AVATAR_CHANGED') throw error;
}

/**
 * Makes the stored model the one that is shown. It replaces only copies from the library, never a
 * model that the user imported.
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
    if (stored) await removeAvatar(characterId, { expected: stored }).catch(ignoreIfReplaced);
    return;
  }
  const { id, rev, kind, url } = avatar;
  if (stored?.library?.avatarId === id && stored.library.rev === rev) return;
  if (await isSkipped(avatar)) return;
  if (!url) throw new LibraryError('server');

  const startedAt = Date.now();
  const zip = await downloadCapped(url, AVATAR_ZIP_MAX_BYTES);
  if (avatar.sha256 && sha256Of(zip) !== avatar.sha256) {
    await skipAvatar(avatar);
    throw new LibraryError('hash_mismatch');
  }
  try {
    await importAvatarZip(characterId, zip, { expected: stored, library: { avatarId: id, rev } });
  } catch (error) {
    if (codeOf(error) === 'AVATAR_CHANGED') return;
    // A full disk doesn't mean that the model is bad.
    if (error instanceof BadArchiveError) await skipAvatar(avatar);
    throw new LibraryError('import_failed');
  }
  if (list?.is_owner) return;
  capture('avatar_downloaded_shared', {
    character_id: characterId,
    kind,
    mb: megabytes(zip.length),
    ms: Date.now() - startedAt,
  });
}
