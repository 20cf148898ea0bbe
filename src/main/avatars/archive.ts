import { crc32 } from 'node:zlib';
import { type Entry, fromBufferPromise, type ZipFile } from 'yauzl';
import { readUpTo } from '../service/readUpTo';

export type { Entry, ZipFile };

/** Opens a stranger's archive. Its own checks would refuse all of it for one name. */
export function openArchive(zip: Uint8Array): Promise<ZipFile> {
  const bytes = Buffer.from(zip.buffer, zip.byteOffset, zip.byteLength);
  return fromBufferPromise(bytes, { decodeStrings: false, validateEntrySizes: false });
}

/** Unpacks a file, which has to be what the archive said of it. */
export async function inflate(archive: ZipFile, entry: Entry): Promise<Uint8Array> {
  const file = await readUpTo(await archive.openReadStreamPromise(entry), entry.uncompressedSize);
  if (!file) throw new Error('avatar zip file expands past its declared size');
  if (file.length !== entry.uncompressedSize) {
    throw new Error('avatar zip file is not its declared size');
  }
  if (crc32(file) !== entry.crc32) throw new Error('avatar zip file is damaged');
  return file;
}
