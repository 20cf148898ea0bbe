import { basename } from 'node:path/posix';
import { CodedError } from '#shared/codedError';
import {
  AVATAR_ENTRY_MAX_BYTES,
  AVATAR_EXTRACTED_MAX_BYTES,
  AVATAR_MAX_ENTRIES,
  AVATAR_ZIP_MAX_BYTES,
} from '#shared/faces/storedAvatar';
import { parseObjectText } from '#shared/json';
import { isUnsupportedImage } from '../service/imageFacts';
import { type Entry, inflate, openArchive, type ZipFile } from './archive';
import { mapEmotions } from './emotions';
import { EXPRESSION, isJunkEntry, sanitizeEntryPath } from './modelPaths';

/** The files of a model by their paths. */
export type ModelFiles = ReadonlyMap<string, Uint8Array>;

/** Unpacks an untrusted archive. Checks the declared sizes first, then that they are true. */
export async function unpackModel(zip: Uint8Array): Promise<ModelFiles> {
  if (zip.length > AVATAR_ZIP_MAX_BYTES) {
    throw new Error(`avatar zip too large (${zip.length} bytes)`);
  }
  const archive = await openArchive(zip);
  const files = new Map<string, Uint8Array>();
  const entries = await entriesOf(archive);
  const charset = await charsetOf(archive, entries);
  for (const entry of entries) {
    // Some Macs store a letter and its marks as two characters, unlike the model's settings.
    const path = sanitizeEntryPath(nameOf(entry, charset).normalize());
    const file = await inflate(archive, entry);
    if (path && !isUnsupportedImage(path, file)) files.set(path, file);
  }
  if (files.size === 0) throw new Error('avatar zip is empty');
  return files;
}

async function entriesOf(archive: ZipFile): Promise<Entry[]> {
  const entries: Entry[] = [];
  let total = 0;
  for await (const entry of archive.eachEntry()) {
    const name = nameOf(entry);
    const path = /[\\/]$/.test(name) ? undefined : sanitizeEntryPath(name);
    if (!path || isJunkEntry(path)) continue;
    if (entry.isEncrypted()) throw new CodedError('AVATAR_HAS_PASSWORD');
    const size = entry.uncompressedSize;
    if (!Number.isSafeInteger(size) || size < 0) throw new Error('avatar zip entry has no size');
    if (size > AVATAR_ENTRY_MAX_BYTES) throw new Error('avatar zip has a file that is too large');
    total += size;
    if (total > AVATAR_EXTRACTED_MAX_BYTES) throw new Error('avatar zip expands too large');
    entries.push(entry);
    if (entries.length > AVATAR_MAX_ENTRIES) throw new Error('avatar zip has too many files');
  }
  return entries;
}

/** How Windows encodes names in archives. GBK counts in doubt. */
const CHARSETS = ['gbk', 'shift_jis', 'big5', 'euc-kr', 'ibm866'] as const;
type Charset = (typeof CHARSETS)[number];

const SETTINGS = /(\.model3|rig)\.json$/i;

/**
 * Returns the encoding in which most names are those in the model's settings. If several have
 * equally many, returns the one in which the names of expressions mean the most emotions.
 */
async function charsetOf(archive: ZipFile, entries: readonly Entry[]): Promise<Charset> {
  const settings = entries.filter(({ fileNameRaw }) => SETTINGS.test(fileNameRaw.toString()));
  const texts = settings.map(async (entry) =>
    // The text may have its characters as numbers.
    JSON.stringify(parseObjectText(new TextDecoder().decode(await inflate(archive, entry)))),
  );
  const refs = (await Promise.all(texts)).join();
  const fits = CHARSETS.map((charset) => {
    const paths = entries.map((entry) => nameOf(entry, charset));
    const known = paths
      .flatMap((path) => path.split(/[\\/]/))
      .filter((name) => refs.includes(name));
    const expressions = paths.filter((path) => EXPRESSION.test(path)).map((path) => basename(path));
    const emotions = Object.keys(mapEmotions(expressions));
    return { charset, known: known.length, emotions: emotions.length };
  });
  return fits.reduce((best, next) =>
    (next.known - best.known || next.emotions - best.emotions) > 0 ? next : best,
  ).charset;
}

const UTF8_FLAG = 0x800;
const UNIX = 3;

/**
 * Decodes a file's name, since the library knows only two encodings. Archives of macOS have UTF-8
 * without declaring it.
 */
function nameOf(entry: Entry, charset: Charset = CHARSETS[0]): string {
  const { fileNameRaw, generalPurposeBitFlag, versionMadeBy } = entry;
  if (generalPurposeBitFlag & UTF8_FLAG) return fileNameRaw.toString();
  const charsets = versionMadeBy >> 8 === UNIX ? ['utf-8', charset] : [charset];
  for (const each of charsets) {
    try {
      return new TextDecoder(each, { fatal: true }).decode(fileNameRaw);
    } catch {
      // Try the next encoding.
    }
  }
  return fileNameRaw.toString('latin1');
}
