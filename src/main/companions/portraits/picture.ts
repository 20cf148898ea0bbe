import { readFile } from 'node:fs/promises';
import type { Character } from '#shared/character';
import { fetchPicture } from '../../hosted/pictures';
import { pathsOf } from '../../profile/paths';
import { getActiveScope } from '../../profile/scope';
import { fileOf, INTERFACE_URL } from '../../windows/interface';

/**
 * The picture that a companion shows: in the cloud, packaged with the program, or of the profile.
 * Null when there is none.
 */
export async function readPortrait(
  { id, portrait_image: reference }: Pick<Character, 'id' | 'portrait_image'>,
  scope = getActiveScope(),
): Promise<Buffer | null> {
  if (!reference) return null;
  if (/^https?:\/\//i.test(reference)) return fetchPicture(reference);
  // References come from other users too: no packaged picture is outside its folder.
  const file = reference.includes('/')
    ? fileOf(new URL(reference, INTERFACE_URL).href)
    : pathsOf(scope).portraitPath(id);
  return file ? readFile(file).catch(() => null) : null;
}
