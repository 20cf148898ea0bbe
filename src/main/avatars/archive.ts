import { crc32 } from 'node:zlib';
import { type Entry, fromBufferPromise, type ZipFile } from 'yauzl';
import { readUpTo } from '../service/readUpTo';

export type { Entry, ZipFile };

/** Opens an untrusted archive. The library's own checks would refuse all of it for one bad name. */
export function openArchive(zip: Uint8Array): Promise<ZipFile> {
  const bytes = Buffer.from(zip.buffer, zip.byteOffset, zip.byteLength);
  return fromBufferPromise(bytes, { decodeStrings: false, validateEntrySizes: false });
}

/** Unpacks a file, and rejects if its size or checksum isn't what the archive declares. */
export async function inflate(archive: ZipFile, entry: Entry): Promise<Uint8Array> {
  const file = await readUpTo(await archive.openReadStreamPromise(entry), entry.uncompressedSize);
  if (!file) throw new Error('avatar zip file expands past its declared size');
  if (file.length !== entry.uncompressedSize) {
    throw new Error('avatar zip file is not its declared size');
  }
  if (crc32(file) !== entry.crc32) throw new Error('avatar zip file is damaged');
  return file;
}
