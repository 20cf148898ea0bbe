import { readFile, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { isAnimaPackId } from '#shared/faces/anima';
import type { FacepackManifest } from '#shared/faces/pack';
import { isSafePackPath } from '#shared/faces/packPath';
import { type FacePalette, packPalette } from '#shared/faces/palette';
import { getCharacter } from '../../companions/characters';
import { developerPackDir, developerPackNamed, readManifestIn } from './developerPacks';
import { packDir, packIdFor } from './packStore';
import { ANIMA_FILE_MAX_BYTES } from './unpackPack';

/** Packs from the hosted service and those of a developer are read alike. */
const folderOf = (id: string) => (isAnimaPackId(id) ? packDir(id) : developerPackDir(id));

export const readPackManifest = async (id: string): Promise<FacepackManifest | null> =>
  (await readManifestIn(folderOf(id))) ?? null;

/** Where a file of a pack lies; null for one that it hasn't, or that is none of its own. */
export async function packFilePath(id: string, path: string): Promise<string | null> {
  const folder = folderOf(id);
  if (!folder || !isSafePackPath(path)) return null;
  const file = join(folder, path);
  const found = await stat(file).catch(() => undefined);
  return found?.isFile() && found.size <= ANIMA_FILE_MAX_BYTES ? file : null;
}

export async function readPackFile(id: string, path: string): Promise<Uint8Array | null> {
  const file = await packFilePath(id, path);
  return file === null ? null : readFile(file).catch(() => null);
}

/** The pack that shows a companion: her own, or a developer's for somebody of her name. */
export async function facepackFor(characterId: string): Promise<string | null> {
  const character = await getCharacter(characterId);
  if (!character) return null;
  const own = await packIdFor(characterId).catch(() => null);
  return own ?? (await developerPackNamed(character.name))?.id ?? null;
}

/** What a companion's face can show, where replies may say so. */
export async function facePaletteForCharacterName(name: string): Promise<FacePalette | undefined> {
  const pack = await developerPackNamed(name);
  return pack && packPalette(pack.manifest);
}
