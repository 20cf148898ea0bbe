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

/** Returns the folder of a built-in companion's pack, which ships with the program. */
function shippedPackDir(id: string): string | undefined {
  const [name] = Object.entries(DEFAULT_CHARACTER_UUIDS).find(([, own]) => own === id) ?? [];
  return name && shippedPath(`facepacks/${name}`);
}

/** Packs in all of these folders are read in the same way. */
const folderOf = (id: string) =>
  isAnimaPackId(id) ? packDir(id) : (shippedPackDir(id) ?? developerPackDir(id));

export const readPackManifest = async (id: string): Promise<FacepackManifest | null> =>
  (await readManifestIn(folderOf(id))) ?? null;

/** Returns where a pack's file is, or `null` if the pack doesn't have it. */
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

/** Returns the id of a companion's pack: made for her, a developer's, or the one that ships. */
export async function facepackFor(characterId: string): Promise<string | null> {
  const character = await getCharacter(characterId);
  if (!character) return null;
  const own = await packIdFor(characterId).catch(() => null);
  if (own) return own;
  const isBuiltIn = shippedPackDir(characterId) !== undefined;
  // The pack that ships doesn't match a portrait that the user has replaced.
  if (isBuiltIn && (await faceSourceOf(characterId))) return null;
  return (await developerPackNamed(character.name))?.id ?? (isBuiltIn ? characterId : null);
}

/** Returns the expressions that a companion can show, if replies may name them. */
export async function facePaletteForCharacterName(name: string): Promise<FacePalette | undefined> {
  const pack = await developerPackNamed(name);
  return pack && packPalette(pack.manifest);
}
