/*
 * Turns the bytes of a zipped face pack into a map from path to file content, or throws. The
 * listing comes first: names, declared sizes and the number of files are checked before anything
 * is inflated. Then the manifest has to parse and the images have to pass, so a caller gets either
 * the whole pack or none of it.
 */
import { isSafePackPath } from '#shared/faces/packPath';
import { avatarImageProblem, MAX_PORTRAIT_SIDE } from '../../service/imageFacts';
import { type Entry, inflate, openArchive, type ZipFile } from '../archive';
import { DEVICE_NAME } from '../modelPaths';
import { MANIFEST_NAME, parsePackManifest } from './manifest';
import { AnimaPackError } from './packError';

export const ANIMA_FILE_MAX_BYTES = 16 * 1024 * 1024;
const ANIMA_PACK_MAX_BYTES = 80 * 1024 * 1024;
const ANIMA_PACK_MAX_FILES = 4000;

/** Returns the files of a face pack by path, all checked. Rejects with an `AnimaPackError`. */
export async function unpackPack(zip: Uint8Array): Promise<Map<string, Uint8Array>> {
  const files = new Map<string, Uint8Array>();
  try {
    const archive = await openArchive(zip);
    for (const [path, entry] of await entriesOf(archive)) {
      files.set(path, await inflate(archive, entry));
    }
  } catch (error) {
    // Refusals by `entriesOf` keep their own code; any other failure while opening, listing or
    // inflating counts as `bad_archive`.
    throw error instanceof AnimaPackError ? error : new AnimaPackError('bad_archive');
  }
  const manifest = files.get(MANIFEST_NAME);
  if (!manifest || !parsePackManifest(Buffer.from(manifest).toString())) {
    throw new AnimaPackError('no_manifest');
  }
  // A file not named .json is checked as an image whatever its extension, and one problem refuses
  // the whole pack.
  for (const [path, file] of files) {
    if (!/\.json$/i.test(path) && avatarImageProblem(file, MAX_PORTRAIT_SIDE)) {
      throw new AnimaPackError('bad_image');
    }
  }
  return files;
}

async function entriesOf(archive: ZipFile): Promise<Map<string, Entry>> {
  const entries = new Map<string, Entry>();
  const taken = new Set<string>();
  let total = 0;
  for await (const entry of archive.eachEntry()) {
    const path = entry.fileNameRaw.toString();
    if (path.endsWith('/')) continue;
    // Some systems ignore case, and one file would overwrite the other.
    if (!isStorable(path) || taken.has(path.toLowerCase())) throw new AnimaPackError('bad_entry');
    taken.add(path.toLowerCase());
    // Five files of 16 MiB reach the total exactly and pass; one more byte in a sixth is too much.
    total += entry.uncompressedSize;
    const isTooBig = entry.uncompressedSize > ANIMA_FILE_MAX_BYTES || total > ANIMA_PACK_MAX_BYTES;
    if (isTooBig || taken.size > ANIMA_PACK_MAX_FILES) throw new AnimaPackError('too_big');
    entries.set(path, entry);
  }
  if (entries.size === 0) throw new AnimaPackError('bad_archive');
  if (!entries.has(MANIFEST_NAME)) throw new AnimaPackError('no_manifest');
  return entries;
}

/** Refuses names that Windows can't store or that have a special meaning there. */
const isStorable = (path: string) =>
  isSafePackPath(path) &&
  path.split('/').every((name) => !DEVICE_NAME.test(name) && !/[<>:"|?*\p{Cc}]|[. ]$/u.test(name));
