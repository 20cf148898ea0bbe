import {
  AVATAR_ENTRY_MAX_BYTES,
  AVATAR_EXTRACTED_MAX_BYTES,
  AVATAR_MAX_ENTRIES,
  AVATAR_ZIP_MAX_BYTES,
} from '#shared/faces/storedAvatar';
import { isUnsupportedImage } from '../service/imageFacts';
import { type Entry, inflate, openArchive, type ZipFile } from './archive';
import { isJunkEntry, sanitizeEntryPath } from './modelPaths';

/** The files of a model by their paths. */
export type ModelFiles = ReadonlyMap<string, Uint8Array>;

/** Unpacks an untrusted archive. Checks the declared sizes first, then that they are true. */
export async function unpackModel(zip: Uint8Array): Promise<ModelFiles> {
  if (zip.length > AVATAR_ZIP_MAX_BYTES) {
    throw new Error(`avatar zip too large (${zip.length} bytes)`);
  }
  const archive = await openArchive(zip);
  const files = new Map<string, Uint8Array>();
  for (const [path, entry] of await entriesOf(archive)) {
    const file = await inflate(archive, entry);
    if (!isUnsupportedImage(path, file)) files.set(path, file);
  }
  if (files.size === 0) throw new Error('avatar zip is empty');
  return files;
}

async function entriesOf(archive: ZipFile): Promise<[string, Entry][]> {
  const entries: [string, Entry][] = [];
  let total = 0;
  for await (const entry of archive.eachEntry()) {
    const name = nameOf(entry);
    const path = /[\\/]$/.test(name) ? undefined : sanitizeEntryPath(name);
    if (!path || isJunkEntry(path)) continue;
    const size = entry.uncompressedSize;
    if (!Number.isSafeInteger(size) || size < 0) throw new Error('avatar zip entry has no size');
    if (size > AVATAR_ENTRY_MAX_BYTES) throw new Error('avatar zip has a file that is too large');
    total += size;
    if (total > AVATAR_EXTRACTED_MAX_BYTES) throw new Error('avatar zip expands too large');
    entries.push([path, entry]);
    if (entries.length > AVATAR_MAX_ENTRIES) throw new Error('avatar zip has too many files');
  }
  return entries;
}

const UTF8_FLAG = 0x800;
const UNIX = 3;

/**
 * Decodes a file's name, since the library knows only two encodings. Archives from China have names
 * in GBK, and those of macOS have UTF-8 without declaring it.
 */
function nameOf({ fileNameRaw, generalPurposeBitFlag, versionMadeBy }: Entry): string {
  if (generalPurposeBitFlag & UTF8_FLAG) return fileNameRaw.toString();
  const encodings = versionMadeBy >> 8 === UNIX ? ['utf-8', 'gbk'] : ['gbk'];
  for (const encoding of encodings) {
    try {
      return new TextDecoder(encoding, { fatal: true }).decode(fileNameRaw);
    } catch {
      // Try the next encoding.
    }
  }
  return fileNameRaw.toString('latin1');
}
