import type { LocalImportResult } from '#shared/localImport';
import { isProfileOpen } from '../../profile/barrier';
import { getActiveScope, SCOPE_LOCAL } from '../../profile/scope';
import { logger } from '../../service/log';
import { companionsToMove, localImportPartyFit, peekProfile } from './localProfile';
import { moveProfile } from './moveProfile';

/** Moves the local profile's companions into an account's profile, if all of them fit. */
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
  const found = companionsToMove(await peekProfile(SCOPE_LOCAL), characterIds);
  const { count, incoming, limit, fits } = await localImportPartyFit(
    target,
    found.migratableCharacterIds,
  );
  if (!fits) {
    logger.info(
      `local-import: skipped: ${incoming} companion(s) would not fit the party (${count}/${limit}) of ${target}`,
    );
    return { imported: [], failed: [], copiedOnboarding: false, skipped: 'party_full' };
  }
  return moveProfile(found, { from: SCOPE_LOCAL, to: target });
}
