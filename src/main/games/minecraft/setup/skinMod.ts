import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { CodedError } from '#shared/codedError';
import { namesIn } from '../../machine';
import { isSkinModJar } from '../installs/skinMod';
import type { GameChanges } from './changes';
import { readFabricMod, suits } from './fabricMod';
import { fetchJar } from './services';
import { checkDigest, chooseRelease, noSkinMod } from './skinModRelease';

const DOWNLOAD_MS = 60_000;

interface SkinMod {
  version: string;
  jar: Buffer;
}

interface Download {
  mcVersion: string;
  signal: AbortSignal;
  progress: (pct: number) => void;
}

/** Downloads the mod that shows companions' skins; rejects if none works in that version. */
export async function fetchSkinMod({ mcVersion, signal, progress }: Download): Promise<SkinMod> {
  const release = await chooseRelease(mcVersion, signal);
  progress(30);
  const check = (jar: Buffer) => checkDigest(release, jar);
  const jar = await fetchJar(release.url, { ms: DOWNLOAD_MS, signal, check }).catch((error) => {
    signal.throwIfAborted();
    throw new CodedError('MOD_DOWNLOAD_FAILED', error.message, { cause: error });
  });
  const mod = await readFabricMod(jar);
  if (typeof mod === 'string') throw new CodedError('MOD_DOWNLOAD_FAILED', `not a mod: ${mod}`);
  // With a mod for another version, the game doesn't start.
  if (!suits(mod.minecraft, mcVersion)) throw noSkinMod();
  progress(100);
  return { version: release.version, jar };
}

/**
 * Puts the mod into a folder of the game, which starts with one version of it only. The player may
 * have added the others, so they stay, switched off in the way that launchers do it.
 */
export async function placeSkinMod(
  gameDir: string,
  { version, jar }: SkinMod,
  changes: GameChanges,
): Promise<void> {
  const mods = join(gameDir, 'mods');
  const name = `CustomSkinLoader_Fabric-${version}.jar`;
  const others = (await namesIn(mods)).filter(isSkinModJar);
  if (others.length === 1 && others[0] === name && jar.equals(await readFile(join(mods, name)))) {
    return;
  }
  for (const other of others) await changes.setAside(join(mods, other), '.disabled');
  await changes.write(join(mods, name), jar);
}
