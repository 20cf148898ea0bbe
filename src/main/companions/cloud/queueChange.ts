import type { Visibility } from '#shared/account';
import type { Character } from '#shared/character';
import { logger } from '../../service/log';
import { changedParts } from './parts';
import { enqueueUpsert } from './syncQueue';

/**
 * Has the cloud follow a change of a companion. Called before she is written: a crash in between
 * uploads her once more, while the other order would leave the cloud behind for good.
 */
export async function queueChange(
  character: Character,
  scope: string,
  { before, becomes }: { before?: Character; becomes?: Visibility | null } = {},
): Promise<void> {
  // When she was last talked to stays here, and must not overwrite what another device has changed.
  const isSame =
    before !== undefined && becomes === undefined && changedParts(before, character).length === 0;
  if (character.is_default || isSame) return;
  await enqueueUpsert(character, scope, becomes).catch((error: Error) =>
    logger.warn(`cloud mirror enqueue failed for ${character.id}: ${error.message}`),
  );
}
