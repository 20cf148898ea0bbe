import { existsSync } from 'node:fs';
import { mkdir, readFile, rm, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import type { LocalPeek } from '#shared/localImport';
import { portraitVersionFile, portraitVersionIndex } from '#shared/portraits';
import { getCharacter, removeCharacter, takeCharacter } from '../../companions/characters';
import { isMissingInCloud } from '../../companions/cloud/characterImages';
import { asNewcomer } from '../../companions/cloud/characterRows';
import { hasPicture, isNewer, withNewerParts } from '../../companions/cloud/parts';
import { queueChange } from '../../companions/cloud/queueChange';
import { isForeignOwned } from '../../companions/cloud/syncQueue';
import { copyDrafts } from '../../companions/drafts';
import { removePortraits } from '../../companions/portraits/files';
import { joinPortraits, lockPortraits } from '../../companions/portraits/versions';
import { loadConfig, updateConfig } from '../../config/store';
import { isProfileOpen } from '../../profile/barrier';
import { pathsOf } from '../../profile/paths';
import { accountOf } from '../../profile/scope';
import { logger } from '../../service/log';
import { writeFileDurable } from '../../storage/durable';
import { firstPlaceOf, idsAfterMove } from './companionIds';
import { isAtHome } from './localProfile';
import { mergeKnowledgeDir } from './mergeKnowledge';
import { mergeMemoryDir } from './mergeMemory';
import { moveModel } from './moveModel';
import { entriesOf, moveIntoPlace } from './moving';

/** The scopes of both profiles. `to` must be open. If they are the same, only the ids change. */
interface Move {
  from: string;
  to: string;
}

type CompanionIds = Pick<LocalPeek, 'migratableCharacterIds' | 'memoryOnlyCharacterIds'>;

/**
 * Moves companions, their memories and the user's names into another profile. After an
 * interruption, call it again: all data is always in one of the two.
 */
export async function moveProfile(
  { migratableCharacterIds: roster, memoryOnlyCharacterIds }: CompanionIds,
  move: Move,
): Promise<{ imported: string[]; failed: string[]; copiedOnboarding: boolean }> {
  const { to } = move;
  const imported: string[] = [];
  const failed: string[] = [];
  for (const id of [...roster, ...memoryOnlyCharacterIds]) {
    if (!isProfileOpen(to)) {
      logger.warn(`local-import: scope moved during import into ${to}; stopping`);
      break;
    }
    try {
      if (roster.includes(id)) await moveCompanion(id, move);
      else await moveMemories(id, move);
      imported.push(id);
    } catch (error) {
      logger.warn(`local-import: failed to import ${id}: ${(error as Error).message}`);
      failed.push(id);
    }
  }
  const copiedOnboarding = await copyNames(move);
  logger.info(
    `local-import: imported ${imported.length} companion(s) into ${to} (${failed.length} failed); onboarding copied: ${copiedOnboarding}`,
  );
  return { imported, failed, copiedOnboarding };
}

async function moveCompanion(id: string, move: Move): Promise<void> {
  const from = pathsOf(move.from);
  const to = pathsOf(move.to);
  const config = await loadConfig({ scope: move.from });
  const character = await getCharacter(id, move.from);
  if (!character || !isAtHome(character, config, move.from)) {
    throw new Error('the companion is gone');
  }
  const isOwn = isOwnOf(character, config, move);
  const copy = isOwn ? await asOwnIn(character, move) : character;
  const pictures = await picturesOf(character, copy.id, move);
  // Copy first and delete last, so that moved files always have an owner.
  await lockPortraits(copy.id, move.to, () =>
    takeCharacter(
      copy.id,
      async (current) => {
        if (current) return isOwn ? joinRecords(current, { character, copy, move }) : null;
        for (const [src, dest] of pictures) {
          await mkdir(dirname(dest), { recursive: true });
          await writeFileDurable(dest, await readFile(src));
        }
        // If the account still has her, it lacks the latest changes.
        if (isOwn && copy.public_id) await queueChange(copy, move.to);
        return copy;
      },
      move.to,
    ),
  );
  if (!isOwn) await addToHome(character, move.to);
  await moveMemories(id, move, copy.id);
  await copyDrafts([id, copy.id], move);
  await moveModel(from.avatarsDir(id), to.avatarsDir(copy.id));
  for (const end of ['', '.bak']) {
    await moveIfNewer(from.kezlinkRoomPath(id) + end, to.kezlinkRoomPath(copy.id) + end);
  }
  for (const [src, dest] of pictures) {
    if (isOwn) await rm(src, { force: true });
    else await moveIfMissing(src, dest);
  }
  // The World offers built-in companions only if they have a record in the open profile.
  if (!isBuiltIn(character)) await removeCharacter(from.characterPath(id), from.indexPath());
  await removeFromHome(id, move.from);
}

/** Returns the paths of a companion's skin and portraits in both profiles. */
async function picturesOf({ id }: Character, newId: string, move: Move) {
  const from = pathsOf(move.from);
  const to = pathsOf(move.to);
  const versions = (await entriesOf(from.portraitsDir())).flatMap(({ name }) => {
    const version = portraitVersionIndex(id, name);
    if (version === null) return [];
    const newName = portraitVersionFile(newId, version);
    return [[join(from.portraitsDir(), name), join(to.portraitsDir(), newName)] as const];
  });
  const shown = [
    [from.skinPngPath(id), to.skinPngPath(newId)] as const,
    [from.portraitPath(id), to.portraitPath(newId)] as const,
  ];
  return [...shown, ...versions].filter(([src]) => existsSync(src));
}

/** Returns the user's companion as she is in the profile that she moves to. */
async function asOwnIn(character: Character, move: Move): Promise<Character> {
  const owner = accountOf(move.to);
  const newcomer = asNewcomer(await withWaitingPictures(character, move.from));
  const copy = owner ? withPrivateChanges(newcomer, owner) : newcomer;
  const { ids, metadata } = await idsAfterMove(character, move);
  // The names of her pictures contain her id.
  const renamed = JSON.parse(JSON.stringify(copy).replaceAll(character.id, ids.id));
  return { ...renamed, ...ids, owner, metadata: { ...renamed.metadata, ...metadata } };
}

/**
 * Makes pictures that wait for their upload newer than the account's. Its row may already have their
 * time, without the pictures.
 */
async function withWaitingPictures(character: Character, scope: string): Promise<Character> {
  const edited_at = { ...character.edited_at };
  for (const kind of ['portrait', 'skin'] as const) {
    const time = edited_at[kind];
    if (!time || !accountOf(scope) || !(await isMissingInCloud(kind, character.id, scope)))
      continue;
    edited_at[kind] = new Date(Date.parse(time) + 1).toISOString();
  }
  return { ...character, edited_at };
}

/**
 * Keeps changes private that were made while her page said that she was private. In the account she
 * may be public.
 */
function withPrivateChanges(character: Character, account: string): Character {
  const { account_ids = {}, edited_at = {} } = character;
  const publicPlaces = Object.values(account_ids).filter(({ was_public }) => was_public);
  const lastPublic = publicPlaces.map(({ left_at = '' }) => left_at).sort();
  const privateSince = account_ids[account]?.left_at ?? lastPublic.at(-1) ?? '';
  const shared = Object.values(edited_at).sort().at(-1) ?? '';
  return shared && shared >= privateSince
    ? { ...character, edited_at: { ...edited_at, shared } }
    : character;
}

/** Returns a companion's record in the other profile with the newer parts of `copy`. */
async function joinRecords(
  current: Character,
  { character, copy, move }: { character: Character; copy: Character; move: Move },
): Promise<Character> {
  const { id } = current;
  if (isForeignOwned(current, move.to)) throw new Error("another user's companion has the same id");
  const to = pathsOf(move.to);
  const joined = withNewerParts(current, copy);
  const skinPath = pathsOf(move.from).skinPngPath(character.id);
  const isMissing = !existsSync(to.skinPngPath(id));
  if (hasPicture(copy, current, { part: 'skin', isMissing }) && existsSync(skinPath)) {
    await mkdir(to.skinsDir(), { recursive: true });
    await writeFileDurable(to.skinPngPath(id), await readFile(skinPath));
  }
  if (joined.portrait_image) {
    const portraits = await joinPortraits(current, character, move);
    joined.metadata = { ...joined.metadata, ...portraits };
  } else if (isNewer(copy, current, 'portrait')) {
    await removePortraits(to.portraitsDir(), id);
  }
  const next: Character = {
    ...joined,
    metadata: { ...joined.metadata, ...firstPlaceOf(copy) },
    account_ids: copy.account_ids,
    last_launched: later(current.last_launched, copy.last_launched),
    last_chatted: later(current.last_chatted, copy.last_chatted),
    playtime_ms: Math.max(current.playtime_ms, copy.playtime_ms),
  };
  // A publication that waits since before she left doesn't count any more.
  const becomes = isNewer(copy, current, 'shared') ? 'private' : null;
  await queueChange(next, move.to, { before: current, becomes });
  return next;
}

const later = (a: string | null = null, b: string | null = null) => ((a ?? '') > (b ?? '') ? a : b);

/** Whether the user made the companion, and didn't just add another user's. */
const isOwnOf = (
  { id, is_default, owner }: Character,
  { added_world_ids }: UserConfig,
  { from, to }: Move,
): boolean =>
  !is_default &&
  !added_world_ids.includes(id) &&
  (!owner || [from, to].includes(owner.toLowerCase()));

async function moveMemories(id: string, move: Move, newId = id): Promise<void> {
  const from = pathsOf(move.from);
  const to = pathsOf(move.to);
  await mergeMemoryDir(from.memoryDir(id), to.memoryDir(newId));
  await mergeKnowledgeDir(from.knowledgeDir(id), to.knowledgeDir(newId));
  const clips = join(from.clipsDir(), id);
  for (const { name } of await entriesOf(clips)) {
    await moveIfMissing(join(clips, name), join(to.clipsDir(), newId, name));
  }
}

async function moveIfMissing(src: string, dest: string): Promise<void> {
  if (!existsSync(src)) return;
  if (existsSync(dest)) await rm(src);
  else await moveIntoPlace(src, dest);
}

async function moveIfNewer(src: string, dest: string): Promise<void> {
  if (!existsSync(src)) return;
  const isNewer = !existsSync(dest) || (await stat(src)).mtimeMs > (await stat(dest)).mtimeMs;
  if (isNewer) await moveIntoPlace(src, dest);
  else await rm(src);
}

async function addToHome({ id, is_default }: Character, scope: string): Promise<void> {
  const list = is_default ? 'added_default_ids' : 'added_world_ids';
  await updateConfig((config) => ({ ...config, [list]: [...new Set([...config[list], id])] }), {
    scope,
  });
}

async function removeFromHome(id: string, scope: string): Promise<void> {
  const isOther = (added: string) => added !== id;
  await updateConfig(
    (config) => ({
      ...config,
      added_default_ids: config.added_default_ids.filter(isOther),
      added_world_ids: config.added_world_ids.filter(isOther),
    }),
    { scope },
  );
}

/** Copies names that the other profile lacks. Returns whether there were any. */
async function copyNames({ from, to }: Move): Promise<boolean> {
  const source = await loadConfig({ scope: from });
  const names = (['mc_username', 'preferred_name'] as const).filter((key) => source[key]);
  if (names.length === 0) return false;
  let hasCopied = false;
  await updateConfig(
    (config) => {
      const missingNames = names.filter((key) => !config[key].trim());
      hasCopied = missingNames.length > 0;
      return { ...config, ...Object.fromEntries(missingNames.map((key) => [key, source[key]])) };
    },
    { scope: to },
  );
  return hasCopied;
}
