import { mkdir, readdir, readFile, rm } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import { z } from 'zod';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { type Character, CharacterSchema, SKIN_PENDING_KEY } from '#shared/character';
import { SKIN_SIDE, type Skin, type SkinToApply } from '#shared/minecraft/skin';
import {
  effectiveMcUsername,
  legacyMcUsernameFromName,
  mcUsernameFromName,
} from '#shared/playerNames';
import { pathsOf } from '../../profile/paths';
import { getActiveScope } from '../../profile/scope';
import { shippedPath } from '../../run/shipped';
import { logger } from '../../service/log';
import { sha256Of } from '../../service/sha256';
import { atomicWrite } from '../../storage/durable';
import { withFileLock } from '../../storage/fileLock';
import { readObject } from '../../storage/files';
import { getCharacter, listCharacters, patchCharacter } from '../characters';
import { hasOwnSkin } from '../cloud/characterImages';
import { isPlaying } from '../playing';
import { parsePngIhdr } from '../portraitCheck';

interface NewSkin extends Pick<SkinToApply, 'source' | 'mojangUsername' | 'username'> {
  /** A better one is still to be made. */
  skinPending?: boolean;
  scope?: string;
  /** As in `patchCharacter`. */
  isAutomatic?: boolean;
  /** What she has to wear at that moment; otherwise she keeps it. */
  inPlaceOf?: (skin: Skin) => boolean;
}

/** Throws unless the bytes are a PNG of the size of a skin. */
function checkSkinPng(bytes: Buffer): void {
  const { width, height } = parsePngIhdr(bytes);
  if (width !== SKIN_SIDE || height !== SKIN_SIDE) {
    throw new Error(`PNG must be 64×64 (got ${width}×${height})`);
  }
}

/** Has a companion wear a skin from now on; gives her as she is then. */
export async function applyPng(
  id: string,
  png: Buffer,
  {
    source,
    mojangUsername = null,
    username,
    skinPending,
    isAutomatic,
    inPlaceOf,
    ...rest
  }: NewSkin,
): Promise<Character> {
  const { scope = getActiveScope() } = rest;
  checkSkinPng(png);
  return inTurn(id, scope, async (path, current) => {
    if (inPlaceOf && !inPlaceOf(current.skin)) return current;
    const skin: Skin = {
      source,
      mojang_username: source === 'username' ? mojangUsername : null,
      png_sha256: sha256Of(png),
      applied_at: new Date().toISOString(),
    };
    const how = { skinPending, username, isAutomatic };
    await mkdir(dirname(path), { recursive: true });
    const note = path + CHANGE;
    await atomicWrite(note, JSON.stringify({ skin, ...how }));
    try {
      await atomicWrite(path, png);
      return await wear(id, scope, skin, how);
    } finally {
      await rm(note, { force: true });
    }
  });
}

/** Ends the name of a note beside a picture, with what the companion's record has to say of it. */
const CHANGE = '.change.json';

const ChangeSchema = z.object({
  skin: CharacterSchema.shape.skin,
  skinPending: z.boolean().optional(),
  username: z.string().nullish(),
  isAutomatic: z.boolean().optional(),
});

/** Finishes changes of skins that a crash has cut short between the picture and the record. */
export async function settleSkins(scope = getActiveScope()): Promise<void> {
  const folder = pathsOf(scope).skinsDir();
  const notes = (await readdir(folder).catch(() => [])).filter((name) => name.endsWith(CHANGE));
  for (const name of notes) {
    const note = join(folder, name);
    await inTurn(basename(name, `.png${CHANGE}`), scope, async (path, current) => {
      const { data } = ChangeSchema.safeParse(await readObject(note));
      const png = await readFile(path).catch(() => null);
      if (data && png && sha256Of(png) === data.skin.png_sha256) {
        await wear(current.id, scope, data.skin, data);
      }
    }).catch((error: Error) => logger.warn(`a skin's change isn't finished: ${error.message}`));
    await rm(note, { force: true });
  }
}

/** Takes a companion's skin away; she keeps her name in the game. */
export function removePng(id: string): Promise<Skin> {
  const scope = getActiveScope();
  return inTurn(id, scope, async (path) => {
    const skin: Skin = {
      source: 'none',
      mojang_username: null,
      png_sha256: null,
      applied_at: new Date().toISOString(),
    };
    // Change the record first: a picture that it doesn't name is never shown.
    const worn = await wear(id, scope, skin);
    await rm(path, { force: true });
    return worn.skin;
  });
}

const notFound = () => new Error('Character not found.');

/** One change of a companion's skin after another: her file and her record then belong together. */
function inTurn<T>(
  id: string,
  scope: string,
  change: (path: string, current: Character) => Promise<T>,
): Promise<T> {
  const path = pathsOf(scope).skinPngPath(id);
  return withFileLock(path, async () => {
    const current = await getCharacter(id, scope);
    if (!current) throw notFound();
    return change(path, current);
  });
}

async function wear(
  id: string,
  scope: string,
  skin: Skin,
  {
    skinPending = false,
    username,
    isAutomatic,
  }: Pick<NewSkin, 'skinPending' | 'username' | 'isAutomatic'> = {},
): Promise<Character> {
  const dressed = await patchCharacter(
    id,
    (character) => ({
      ...character,
      skin,
      username: username == null ? character.username : username.trim() || null,
      metadata: markPending(character.metadata, skinPending),
    }),
    { scope, isAutomatic },
  );
  if (dressed) return dressed;
  // Deleted meanwhile, with the files that were there by then.
  await rm(pathsOf(scope).skinPngPath(id), { force: true });
  throw notFound();
}

const markPending = (
  { [SKIN_PENDING_KEY]: _, ...metadata }: Character['metadata'],
  isPending: boolean,
) => (isPending ? { ...metadata, [SKIN_PENDING_KEY]: true } : metadata);

/** No better skin is still to be made. */
export const clearPending = (id: string, scope: string) =>
  patchCharacter(
    id,
    (character) => ({ ...character, metadata: markPending(character.metadata, false) }),
    { scope, isAutomatic: true },
  );

/** What a companion wears in the game; null for whoever has no skin. */
async function resolveSkinPng(
  character: Character,
  scope = getActiveScope(),
): Promise<Buffer | null> {
  const path = hasOwnSkin(character)
    ? pathsOf(scope).skinPngPath(character.id)
    : shippedSkin(character.id);
  return path ? readFile(path).catch(() => null) : null;
}

/** The program's own companions come with theirs. */
function shippedSkin(id: string): string | null {
  const [name] = Object.entries(DEFAULT_CHARACTER_UUIDS).find(([, theirs]) => theirs === id) ?? [];
  return name ? shippedPath(`skins/${name}.png`) : null;
}

/** What companions go by in the game, or went by before. */
const NAMES: readonly ((character: Character) => string)[] = [
  effectiveMcUsername,
  ({ name }) => mcUsernameFromName(name),
  ({ name }) => legacyMcUsernameFromName(name),
];

/**
 * The skin of whoever has that name in the game; null when nobody does, or has none. Of several with
 * one name, the game means who plays, and a page says which skin it wants.
 */
export async function readSkinPng(username: string, sha?: string | null): Promise<Buffer | null> {
  const companions = await listCharacters();
  const asked = username.toLowerCase();
  const [namesakes = []] = NAMES.map((nameOf) =>
    companions.filter((character) => nameOf(character).toLowerCase() === asked),
  ).filter((found) => found.length > 0);
  const wearer =
    namesakes.find(({ skin }) => sha && skin.png_sha256 === sha) ??
    namesakes.find(({ id }) => isPlaying(id)) ??
    namesakes[0];
  return wearer ? resolveSkinPng(wearer) : null;
}
