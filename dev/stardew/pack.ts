import { cp, mkdtemp, readdir, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { PackFiles } from '../makePack';
import { signProgram } from '../release/signProgram';
import { buildGame, MOD_FOLDER } from './game';
import { missingMono } from './mono';

const WITHIN = 'assets/stardew-mod/KezCompanion';

/**
 * Packs the mod that creates companions' farmhands. A development run finds it beside its source.
 */
export async function stardewPack(): Promise<PackFiles | string> {
  const missing = missingMono();
  if (missing) return missing;
  const folder = await mkdtemp(join(tmpdir(), 'stardew-'));
  try {
    const mod = await buildGame(folder);
    // Windows 11 may block libraries without a signature, also in games.
    await signProgram(join(mod, 'KezCompanion.dll'));
    const built = join(MOD_FOLDER, '..', WITHIN);
    await rm(built, { recursive: true, force: true });
    await cp(mod, built, { recursive: true });
    const files: Record<string, Uint8Array> = {};
    for (const name of await readdir(mod)) {
      files[`${WITHIN}/${name}`] = await readFile(join(mod, name));
    }
    return files;
  } finally {
    await rm(folder, { recursive: true });
  }
}
