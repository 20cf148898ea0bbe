import { readdir, readFile } from 'node:fs/promises';
import { join, relative } from 'node:path';
import type { PackFiles } from '../makePack';
import { installPackages } from '../packages.mjs';

const ROOT = join(import.meta.dirname, '../..');
const FOLDER = 'packs/minecraft';

/** Code and data that run, and their licences. */
const IS_NEEDED = /\.([cm]?js|json|wasm)$|(^|\/)(licen[cs]e|notice|copying)[^/]*$/i;
/**
 * Data of the game's other edition. It is most of the data, and companions don't play that edition.
 */
const IS_BEDROCK = /\/minecraft-data\/data\/bedrock\/(?!common\/)/;

/** Packs the libraries with which companions play, without those for tests. */
export async function minecraftPack(): Promise<PackFiles> {
  await installPackages(FOLDER);
  const lock = await readFile(join(ROOT, FOLDER, 'package-lock.json'), 'utf8');
  const packages: Record<string, { dev?: true }> = JSON.parse(lock).packages;
  const files: Record<string, Uint8Array> = {};
  for (const [path, { dev }] of Object.entries(packages)) {
    if (path === '' || dev) continue;
    const folder = join(ROOT, FOLDER, path);
    for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
      const file = join(entry.parentPath, entry.name);
      const within = relative(folder, file).replaceAll('\\', '/');
      const isOther = within.startsWith('node_modules/') || IS_BEDROCK.test(`/${within}`);
      if (!entry.isFile() || isOther || !IS_NEEDED.test(within)) continue;
      files[`${path}/${within}`] = await readFile(file);
    }
  }
  return files;
}
