import { existsSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import type { LocalImportResult } from '#shared/localImport';
import { getCharacter, removeCharacter, takeCharacter } from '../../companions/characters';
import { loadConfig, updateConfig } from '../../config/store';
import { isProfileOpen } from '../../profile/barrier';
import { pathsOf } from '../../profile/paths';
import { getActiveScope, SCOPE_LOCAL } from '../../profile/scope';
import { logger } from '../../service/log';
import { isAtHome, localImportPartyFit, peekLocalProfile } from './localProfile';
import { mergeKnowledgeDir } from './mergeKnowledge';
import { mergeMemoryDir } from './mergeMemory';
import { moveIntoPlace, takesEmptyPlace } from './moving';

/**
 * Moves companions, their memories and the user's names from the profile of nobody into an account's.
 * Each step leaves everything in one place or the other, so that a break costs nothing: another
 * import goes on from there.
 */
export async function importLocalProfileInto(
  target: string,
  { characterIds }: { characterIds?: readonly string[] } = {},
): Promise<LocalImportResult> {
  if (target === SCOPE_LOCAL) {
    throw new Error('local-import: refusing to import the local profile into itself');
  }
  if (!isProfileOpen(target)) {
    throw new Error(`local-import: active scope ${getActiveScope()} !== target ${target}`);
  }
  const peek = await peekLocalProfile();
  const isWanted = (id: string) => !characterIds || characterIds.includes(id);
  const roster = peek.migratableCharacterIds.filter(isWanted);
  const { count, incoming, limit, fits } = await localImportPartyFit(target, roster);
  if (!fits) {
    logger.info(
      `local-import: skipped: ${incoming} companion(s) would not fit the party (${count}/${limit}) of ${target}`,
    );
    return { imported: [], failed: [], copiedOnboarding: false, skipped: 'party_full' };
  }

  const imported: string[] = [];
  const failed: string[] = [];
  for (const id of [...roster, ...peek.memoryOnlyCharacterIds.filter(isWanted)]) {
    if (!isProfileOpen(target)) {
      logger.warn(`local-import: scope moved during import into ${target}; stopping`);
      break;
    }
    try {
      if (roster.includes(id)) await importCompanion(id, target);
      else await moveMemories(id, target);
      imported.push(id);
    } catch (error) {
      logger.warn(`local-import: failed to import ${id}: ${(error as Error).message}`);
      failed.push(id);
    }
  }
  const copiedOnboarding = await copyNames(target);
  logger.info(
    `local-import: imported ${imported.length} companion(s) into ${target} (${failed.length} failed); onboarding copied: ${copiedOnboarding}`,
  );
  return { imported, failed, copiedOnboarding };
}

async function importCompanion(id: string, target: string): Promise<void> {
  const from = pathsOf(SCOPE_LOCAL);
  const to = pathsOf(target);
  const config = await loadConfig({ scope: SCOPE_LOCAL });
  const character = await getCharacter(id, SCOPE_LOCAL);
  if (!character || !isAtHome(character, config)) throw new Error('the companion is gone');
  const isOwn = isOwnOf(target, character, config);
  // She comes first and leaves last: whatever has moved by a break belongs to somebody who is there.
  await takeCharacter(
    id,
    async (current) => (current ? null : isOwn ? { ...character, owner: target } : character),
    target,
  );
  if (!isOwn) await keepAtHome(character, target);
  await moveMemories(id, target);
  if (existsSync(from.avatarsDir(id))) {
    const isMoved = await takesEmptyPlace(from.avatarsDir(id), to.avatarsDir(id));
    if (!isMoved) await rm(from.avatarsDir(id), { recursive: true });
  }
  await moveUnlessThere(from.skinPngPath(id), to.skinPngPath(id));
  await moveUnlessThere(from.portraitPath(id), to.portraitPath(id));
  await removeCharacter(from.characterPath(id), from.indexPath());
  await forgetAtHome(id);
}

/** Not what somebody else made and the user only invited. */
const isOwnOf = (
  target: string,
  { id, is_default, owner }: Character,
  { added_world_ids }: UserConfig,
): boolean => !is_default && !added_world_ids.includes(id) && (!owner || owner === target);

async function moveMemories(id: string, target: string): Promise<void> {
  const from = pathsOf(SCOPE_LOCAL);
  const to = pathsOf(target);
  await mergeMemoryDir(from.memoryDir(id), to.memoryDir(id));
  await mergeKnowledgeDir(from.knowledgeDir(id), to.knowledgeDir(id));
}

async function moveUnlessThere(src: string, dest: string): Promise<void> {
  if (!existsSync(src)) return;
  if (existsSync(dest)) await rm(src);
  else await moveIntoPlace(src, dest);
}

async function keepAtHome({ id, is_default }: Character, scope: string): Promise<void> {
  const list = is_default ? 'added_default_ids' : 'added_world_ids';
  await updateConfig((config) => ({ ...config, [list]: [...new Set([...config[list], id])] }), {
    scope,
  });
}

async function forgetAtHome(id: string): Promise<void> {
  const isOther = (added: string) => added !== id;
  await updateConfig(
    (config) => ({
      ...config,
      added_default_ids: config.added_default_ids.filter(isOther),
      added_world_ids: config.added_world_ids.filter(isOther),
    }),
    { scope: SCOPE_LOCAL },
  );
}

/** Fills in what the account doesn't know yet; true when it learnt something. */
async function copyNames(scope: string): Promise<boolean> {
  const local = await loadConfig({ scope: SCOPE_LOCAL });
  const names = (['mc_username', 'preferred_name'] as const).filter((key) => local[key]);
  if (names.length === 0) return false;
  let hasCopied = false;
  await updateConfig(
    (config) => {
      const blank = names.filter((key) => !config[key].trim());
      hasCopied = blank.length > 0;
      return { ...config, ...Object.fromEntries(blank.map((key) => [key, local[key]])) };
    },
    { scope },
  );
  return hasCopied;
}
