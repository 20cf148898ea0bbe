import { realpath, stat } from 'node:fs/promises';
import { basename } from 'node:path';
import type { AvatarMethod } from '#shared/entrance/avatarCalls';
import { isAnimaShownKind } from '#shared/faces/anima';
import { KEZLINK_ROOM_SCHEME } from '#shared/rooms/pack';
import { cutoutFor, noteAnimaShown } from '../avatars/faces/bake';
import { facepackFor, packFilePath, readPackManifest } from '../avatars/faces/facepacks';
import { getAvatarManifest, listAvatarModelFiles } from '../avatars/store';
import { paths } from '../profile/paths';

/**
 * Answers what the process that draws a companion's room asks. It learns only about this companion.
 * For files it gets their paths.
 */
export async function answerHostAvatarCall(
  characterId: string,
  method: AvatarMethod,
  [subject, detail]: readonly unknown[],
): Promise<unknown> {
  if (method === 'facepackManifest' || method === 'facepackFile') {
    if (typeof subject !== 'string' || subject !== (await facepackFor(characterId))) return null;
    if (method === 'facepackManifest') return readPackManifest(subject);
    const file = typeof detail === 'string' ? await packFilePath(subject, detail) : null;
    return file && { file };
  }
  if (subject !== characterId) return method === 'avatarModelFiles' ? [] : null;
  switch (method) {
    case 'avatarGet':
      return getAvatarManifest(characterId);
    case 'avatarModelFiles':
      return listAvatarModelFiles(characterId);
    case 'facepackForCharacter':
      return facepackFor(characterId);
    case 'animaCutout': {
      const cutout = await cutoutFor(characterId);
      return cutout && { file: cutout.path, sha256: cutout.sha256 };
    }
    case 'avatarShown':
      if (isAnimaShownKind(detail)) noteAnimaShown(characterId, detail, 'desktop');
      return null;
  }
}

const DIRECT_ADDRESSES = [
  /^https:\/\/\S*$/i,
  /^data:image\/[\w.+-]+[;,]/i,
  /^\.\/img\/(?!.*(?:^|\/)\.\.(?:\/|$))[\w./-]+$/,
];

/** Returns the address of a portrait for the room's page, and its file if there is one. */
export async function hostPortrait(
  portrait: string | null,
): Promise<{ url: string | null; file: string | null }> {
  const noPortrait = { url: null, file: null };
  if (!portrait) return noPortrait;
  if (DIRECT_ADDRESSES.some((form) => form.test(portrait))) return { url: portrait, file: null };
  const [name] = /^[\w-]+(?=\.png$)/i.exec(portrait) ?? [];
  if (!name) return noPortrait;
  try {
    const file = await realpath(paths.portraitPath(name));
    const found = await stat(file);
    if (!found.isFile()) return noPortrait;
    const at = encodeURIComponent(basename(file));
    const version = Math.round(found.mtimeMs);
    return { url: `${KEZLINK_ROOM_SCHEME}://_portrait/${at}?v=${version}`, file };
  } catch {
    return noPortrait;
  }
}
