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
 * What the process that draws a companion's room may know of her, and of nobody else. Of files it is
 * told where they lie.
 */
export async function answerHostAvatarCall(
  characterId: string,
  method: AvatarMethod,
  [about, detail]: readonly unknown[],
): Promise<unknown> {
  if (method === 'facepackManifest' || method === 'facepackFile') {
    if (typeof about !== 'string' || about !== (await facepackFor(characterId))) return null;
    if (method === 'facepackManifest') return readPackManifest(about);
    const file = typeof detail === 'string' ? await packFilePath(about, detail) : null;
    return file && { file };
  }
  if (about !== characterId) return method === 'avatarModelFiles' ? [] : null;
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

const SHOWN_AS_IT_STANDS = [
  /^https:\/\/\S*$/i,
  /^data:image\/[\w.+-]+[;,]/i,
  /^\.\/img\/(?!.*(?:^|\/)\.\.(?:\/|$))[\w./-]+$/,
];

/** Under which address the room's page finds a portrait, and which file that is, if it is one. */
export async function hostPortrait(
  portrait: string | null,
): Promise<{ url: string | null; file: string | null }> {
  const nothing = { url: null, file: null };
  if (!portrait) return nothing;
  if (SHOWN_AS_IT_STANDS.some((form) => form.test(portrait))) return { url: portrait, file: null };
  const [name] = /^[\w-]+(?=\.png$)/i.exec(portrait) ?? [];
  if (!name) return nothing;
  try {
    const file = await realpath(paths.portraitPath(name));
    const found = await stat(file);
    if (!found.isFile()) return nothing;
    const at = encodeURIComponent(basename(file));
    const version = Math.round(found.mtimeMs);
    return { url: `${KEZLINK_ROOM_SCHEME}://_portrait/${at}?v=${version}`, file };
  } catch {
    return nothing;
  }
}
