import { readdir, readFile } from 'node:fs/promises';
import { join, relative } from 'node:path';
import type { PackFiles } from '../makePack';
import { MOD_FOLDER } from './game';

/** Packs the mod that creates bodies for companions. */
export async function dontStarvePack(): Promise<PackFiles> {
  const files: Record<string, Uint8Array> = {};
  for (const entry of await readdir(MOD_FOLDER, { recursive: true, withFileTypes: true })) {
    if (!entry.isFile()) continue;
    const file = join(entry.parentPath, entry.name);
    const within = relative(MOD_FOLDER, file).replaceAll('\\', '/');
    files[`assets/dst-mod/kez/${within}`] = await readFile(file);
  }
  return files;
}
