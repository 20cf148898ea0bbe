import { readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { CodedError } from '#shared/codedError';
import { renameWithRetry } from '../../../storage/durable';
import { writeGameFile } from '../../writeGameFile';
import { isSkinModJar } from '../installs/skinMod';
import { fetchJar } from './services';
import { checkDigest, chooseRelease, type ModLoader } from './skinModRelease';

const DOWNLOAD_MS = 60_000;

interface Install {
  loader: ModLoader;
  mcVersion: string;
  gameDir: string;
  signal: AbortSignal;
  progress: (pct: number) => void;
}

/** Puts the mod that shows companions' skins into a folder of the game, and tells its version. */
export async function installSkinMod(install: Install): Promise<string> {
  const { loader, mcVersion, gameDir, signal, progress } = install;
  const release = await chooseRelease(loader, mcVersion, signal);
  progress(30);
  const check = (jar: Buffer) => checkDigest(release, jar);
  const jar = await fetchJar(release.url, { ms: DOWNLOAD_MS, signal, check }).catch((error) => {
    signal.throwIfAborted();
    throw new CodedError('MOD_DOWNLOAD_FAILED', error.message, { cause: error });
  });
  progress(70);
  const kind = loader === 'fabric' ? 'Fabric' : 'Forge';
  const mods = join(gameDir, 'mods');
  await replaceSkinMod(mods, `CustomSkinLoader_${kind}-${release.version}.jar`, jar);
  progress(100);
  return release.version;
}

/**
 * The game starts with one of them only. The others stay, switched off in the way that launchers do
 * it, as the player may have put them there.
 */
async function replaceSkinMod(mods: string, name: string, jar: Buffer): Promise<void> {
  const isThis = (other: string) => other.toLowerCase() === name.toLowerCase();
  const target = join(mods, name);
  await writeGameFile(target, jar);
  try {
    for (const other of await readdir(mods)) {
      if (!isSkinModJar(other) || isThis(other)) continue;
      await renameWithRetry(join(mods, other), join(mods, `${other}.disabled`));
    }
  } catch (error) {
    // A running game holds on to it.
    await rm(target, { force: true });
    throw error;
  }
}
