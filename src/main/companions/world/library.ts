import { isBuiltIn } from '#shared/builtIns';
import { msg } from '#shared/i18n/message';
import { loadConfig, updateConfig } from '../../config/store';
import { assertScopedTurn, trackScopedWrite } from '../../profile/barrier';
import { accountOf, getActiveScope } from '../../profile/scope';
import { getCharacter } from '../characters';
import { ensureLocallyCached } from '../cloud/localCopies';
import {
  homeCompanions,
  libraryIsFull,
  lockHomeSlots,
  SLOT_LIMIT_REACHED_MESSAGE,
} from '../homeSlots';
import { refuseWhilePlaying } from '../playing';
import { removeLocalCopy } from '../removal';

/** Adds another user's companion to the home screen, and copies her to this device. */
export async function addToLibrary(id: string): Promise<void> {
  const scope = getActiveScope();
  await assertSlotFor(id);
  // Only wait for her record. Her page already loads her pictures, which may take minutes.
  if (!(await getCharacter(id, scope))) await ensureLocallyCached(id, scope);
  assertScopedTurn();
  await trackScopedWrite(
    lockHomeSlots(async () => {
      await assertSlotFor(id);
      await updateConfig(
        (config) => ({ ...config, added_world_ids: [...new Set([...config.added_world_ids, id])] }),
        { scope },
      );
    }),
  );
}

async function assertSlotFor(id: string): Promise<void> {
  const { added_world_ids } = await loadConfig();
  const home = await homeCompanions();
  if (added_world_ids.includes(id) || home.some((companion) => companion.id === id)) return;
  if (await libraryIsFull()) throw new Error(SLOT_LIMIT_REACHED_MESSAGE);
}

/** Removes another user's companion. */
export async function removeFromLibrary(id: string): Promise<void> {
  refuseWhilePlaying(id, msg('Cannot remove the currently summoned character. Stop first.'));
  const scope = getActiveScope();
  const character = await getCharacter(id);
  const isOthers =
    character?.owner && character.owner !== accountOf(scope) && !isBuiltIn(character);
  if (character && !isOthers) throw new Error(msg('This companion can only be deleted.'));
  await updateConfig(
    (config) => ({
      ...config,
      added_world_ids: config.added_world_ids.filter((added) => added !== id),
    }),
    { scope },
  );
  await removeLocalCopy(id);
}
