import { readFile } from 'node:fs/promises';
import type { Character } from '#shared/character';
import { fetchPicture } from '../../hosted/pictures';
import { pathsOf } from '../../profile/paths';
import { getActiveScope } from '../../profile/scope';
import { fileOf, INTERFACE_URL } from '../../windows/interface';

/** Returns the picture that a companion shows, or `null` if there is none. */
export async function readPortrait(
  { id, portrait_image: reference }: Pick<Character, 'id' | 'portrait_image'>,
  scope = getActiveScope(),
): Promise<Buffer | null> {
  if (!reference) return null;
  if (/^https?:\/\//i.test(reference)) return fetchPicture(reference);
  // References also come from other users: `fileOf` allows only files of the program's pages.
  const file = reference.includes('/')
    ? fileOf(new URL(reference, INTERFACE_URL).href)
    : pathsOf(scope).portraitPath(id);
  return file ? readFile(file).catch(() => null) : null;
}
