import { existsSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import type { LocalPeek } from '#shared/localImport';
import { portraitVersionIndex } from '#shared/portraits';
import { getCharacter, removeCharacter, takeCharacter } from '../../companions/characters';
import { asNewcomer } from '../../companions/cloud/characterRows';
import { loadConfig, updateConfig } from '../../config/store';
import { isProfileOpen } from '../../profile/barrier';
import { pathsOf } from '../../profile/paths';
import { accountOf } from '../../profile/scope';
import { logger } from '../../service/log';
import { isAtHome } from './localProfile';
import { mergeKnowledgeDir } from './mergeKnowledge';
import { mergeMemoryDir } from './mergeMemory';
import { entriesOf, moveIfFree, moveIntoPlace } from './moving';

/** The scopes of both profiles. `to` must be open. */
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
  const copy = isOwn ? { ...asNewcomer(character), owner: accountOf(move.to) } : character;
  // Copy first and delete last, so that moved files always have an owner.
  await takeCharacter(id, async (current) => (current ? null : copy), move.to);
  if (!isOwn) await addToHome(character, move.to);
  await moveMemories(id, move);
  if (existsSync(from.avatarsDir(id))) {
    const isMoved = await moveIfFree(from.avatarsDir(id), to.avatarsDir(id));
    if (!isMoved) await rm(from.avatarsDir(id), { recursive: true });
  }
  await moveIfMissing(from.skinPngPath(id), to.skinPngPath(id));
  await moveIfMissing(from.portraitPath(id), to.portraitPath(id));
  for (const { name } of await entriesOf(from.portraitsDir())) {
    if (portraitVersionIndex(id, name) === null) continue;
    await moveIfMissing(join(from.portraitsDir(), name), join(to.portraitsDir(), name));
  }
  for (const end of ['', '.bak']) {
    await moveIfMissing(from.kezlinkRoomPath(id) + end, to.kezlinkRoomPath(id) + end);
  }
  await removeCharacter(from.characterPath(id), from.indexPath());
  await removeFromHome(id, move.from);
}

/** Whether the user made the companion, and didn't just add another user's. */
const isOwnOf = (
  { id, is_default, owner }: Character,
  { added_world_ids }: UserConfig,
  { from, to }: Move,
): boolean =>
  !is_default &&
  !added_world_ids.includes(id) &&
  (!owner || [from, to].includes(owner.toLowerCase()));

async function moveMemories(id: string, move: Move): Promise<void> {
  const from = pathsOf(move.from);
  const to = pathsOf(move.to);
  await mergeMemoryDir(from.memoryDir(id), to.memoryDir(id));
  await mergeKnowledgeDir(from.knowledgeDir(id), to.knowledgeDir(id));
  const clips = join(from.clipsDir(), id);
  for (const { name } of await entriesOf(clips)) {
    await moveIfMissing(join(clips, name), join(to.clipsDir(), id, name));
  }
}

async function moveIfMissing(src: string, dest: string): Promise<void> {
  if (!existsSync(src)) return;
  if (existsSync(dest)) await rm(src);
  else await moveIntoPlace(src, dest);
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
