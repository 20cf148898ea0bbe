import { readFile, realpath } from 'node:fs/promises';
import { dirname, join, resolve } from 'node:path';
import { sanitizeRoomState } from '#shared/rooms/clean';
import { parseRoomManifest } from '#shared/rooms/manifest';
import { picturesOf } from './packs';

const readJson = async (path: string) => JSON.parse(await readFile(path, 'utf8'));

/**
 * Returns the room that a developer's file sets for companions. The file may name only some of
 * them. It is read each time, so that it can change while the program runs.
 */
export async function roomFromFile(file: string, characterId: string) {
  const { characters, packDir, state = {} } = await readJson(file);
  if (Array.isArray(characters) && !characters.includes(characterId)) return null;
  const beside = (path: string) => resolve(dirname(file), path);
  const dir = await realpath(beside(packDir));
  const manifest = parseRoomManifest(await readJson(join(dir, 'manifest.json')));
  if (!manifest) throw new Error(`invalid room manifest in ${packDir}`);
  const raw = typeof state === 'string' ? await readJson(beside(state)) : state;
  const { files } = await picturesOf(dir, manifest);
  return { manifest, state: sanitizeRoomState(manifest, raw), files };
}
