import { mkdir, writeFile } from 'node:fs/promises';
import { dirname, resolve, sep } from 'node:path';
import { CodedError } from '#shared/codedError';
import { bunzip2 } from './bunzip2';
import { parseTar } from './tar';

/** Unpacks a `.tar.bz2` archive into a folder. */
export async function unpack(archive: Uint8Array, folder: string): Promise<void> {
  const root = resolve(folder);
  for (const { name, kind, data } of parseTar(bunzip2(archive))) {
    const path = resolve(root, name);
    if (path !== root && !path.startsWith(root + sep)) {
      throw new CodedError('SPEECH_EXTRACT_FAILED', `unsafe entry name ${name}`);
    }
    await mkdir(kind === 'file' ? dirname(path) : path, { recursive: true });
    if (kind === 'file') await writeFile(path, data);
  }
}
