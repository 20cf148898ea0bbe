import { readFile, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { isAnimaPackId } from '#shared/faces/anima';
import type { FacepackManifest } from '#shared/faces/pack';
import { isSafePackPath } from '#shared/faces/packPath';
import { type FacePalette, packPalette } from '#shared/faces/palette';
import { getCharacter } from '../../companions/characters';
import { shippedPath } from '../../run/shipped';
import { developerPackDir, developerPackNamed, readManifestIn } from './developerPacks';
import { faceSourceOf } from './faceSource';
import { packDir, packIdFor } from './packStore';
import { ANIMA_FILE_MAX_BYTES } from './unpackPack';

/** The pack of a built-in companion ships with the program, and has her id. */
function shippedPackDir(id: string): string | undefined {
  const [name] = Object.entries(DEFAULT_CHARACTER_UUIDS).find(([, own]) => own === id) ?? [];
  return name && shippedPath(`facepacks/${name}`);
}

/** Packs are read alike, wherever they come from. */
const folderOf = (id: string) =>
  isAnimaPackId(id) ? packDir(id) : (shippedPackDir(id) ?? developerPackDir(id));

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

/** The pack that shows a companion: her own, a developer's for her name, or what she came with. */
export async function facepackFor(characterId: string): Promise<string | null> {
  const character = await getCharacter(characterId);
  if (!character) return null;
  const own = await packIdFor(characterId).catch(() => null);
  if (own) return own;
  const isBuiltIn = shippedPackDir(characterId) !== undefined;
  // Whoever was given another portrait doesn't look like her pack any more.
  if (isBuiltIn && (await faceSourceOf(characterId))) return null;
  return (await developerPackNamed(character.name))?.id ?? (isBuiltIn ? characterId : null);
}

/** What a companion's face can show, where replies may say so. */
export async function facePaletteForCharacterName(name: string): Promise<FacePalette | undefined> {
  const pack = await developerPackNamed(name);
  return pack && packPalette(pack.manifest);
}
