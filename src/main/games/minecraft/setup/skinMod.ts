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

/** Downloads the skin mod. Rejects if no release fits this version of the game. */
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
  // With a mod for another version, the game won't start.
  if (!suits(mod.minecraft, mcVersion)) throw noSkinMod();
  progress(100);
  return { version: release.version, jar };
}

/**
 * Adds the skin mod, and disables other versions: the game starts with only one. They stay on the
 * disk, since the player may have added them.
 */
export async function placeSkinMod(
  gameDir: string,
  { version, jar }: SkinMod,
  changes: GameChanges,
): Promise<void> {
  const modsDir = join(gameDir, 'mods');
  const name = `CustomSkinLoader_Fabric-${version}.jar`;
  const others = (await namesIn(modsDir)).filter(isSkinModJar);
  if (
    others.length === 1 &&
    others[0] === name &&
    jar.equals(await readFile(join(modsDir, name)))
  ) {
    return;
  }
  for (const other of others) await changes.setAside(join(modsDir, other), '.disabled');
  await changes.write(join(modsDir, name), jar);
}
