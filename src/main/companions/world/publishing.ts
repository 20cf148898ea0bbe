import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import { msg } from '#shared/i18n/message';
import { backendError } from '../../hosted/backendError';
import { isCloudWriteAllowed } from '../../hosted/cloudWrites';
import { withTimeout } from '../../hosted/withTimeout';
import { pathsOf } from '../../profile/paths';
import { accountOf, getActiveScope } from '../../profile/scope';
import { logger } from '../../service/log';
import { withFileLock } from '../../storage/fileLock';
import { capture } from '../../telemetry/analytics';
import { getCharacter, patchCharacter } from '../characters';
import { fitsOthers } from '../cloud/guest';
import { uploadCompanion, type Writer, writerFor } from '../cloud/upload';
import { requestPortraitThumb } from './thumbnails';

/** Of those whose check was reset, so many are published again at a time. */
const RECHECKED_AT_ONCE = 25;
const PROVIDER = 'moderation-disabled';

/** Runs what makes a companion public or private after whatever else does: the last word holds. */
export const inSharingTurn = <T>(id: string, scope: string, change: () => Promise<T>) =>
  withFileLock(`${pathsOf(scope).characterPath(id)}.sharing`, change);

/** Lets everybody find a companion. Rejects with words for the user, and then nobody can. */
export async function publish(character: Character): Promise<Character> {
  const account = accountOf(getActiveScope());
  if (!(await isCloudWriteAllowed())) {
    throw new Error(msg('Please sign in and accept the Terms of Service before publishing.'));
  }
  const writer = account && (await writerFor(account));
  if (!writer) throw new Error(msg('Please sign in before publishing.'));
  return inSharingTurn(character.id, account, () => publishWith(character, writer));
}

/** The same for whoever has the means at hand, and the turn. */
export async function publishWith(character: Character, writer: Writer): Promise<Character> {
  if (!fitsOthers(character)) {
    throw new Error(msg('This personality is too long to share. Shorten it to 40,000 characters.'));
  }
  const { id } = character;
  await uploadCompanion(character, writer).catch((error) =>
    logger.warn(`pre-moderation sync upsert for ${id}: ${error.message}`),
  );
  await passGate(id, writer);
  const shared = await patchCharacter(id, (current) => ({ ...current, shared: true }), {
    scope: writer.account,
  });
  if (!shared) throw new Error('Character not found.');
  return shared;
}

/** Marks a companion's row as public. */
async function passGate(id: string, { client }: Writer): Promise<void> {
  const { data, error, status } = await withTimeout(`publish ${id}`, (signal) =>
    client
      .from('characters')
      .update({
        shared: true,
        moderation_status: 'clean',
        moderation_checked_at: new Date().toISOString(),
        moderation_provider: PROVIDER,
      })
      .eq('id', id)
      .select('id')
      .abortSignal(signal),
  );
  // Nobody would find a companion whose row is missing or unchanged.
  if (error || data.length === 0) {
    logger.warn(`publishing ${id} failed: ${error?.message ?? 'no such row'}`);
    const cause = error && backendError('CLOUD_PUBLISH_FAILED', { error, status });
    throw new Error(msg("Kez couldn't publish this companion just now."), { cause });
  }
  void requestPortraitThumb(id);
}

/** Has nobody else find a companion any more; whether the cloud has heard of it. */
async function withdraw(id: string, account: string): Promise<boolean> {
  try {
    const writer = await writerFor(account);
    if (!writer) return false;
    const { error } = await withTimeout(`withdraw ${id}`, (signal) =>
      writer.client.from('characters').update({ shared: false }).eq('id', id).abortSignal(signal),
    );
    if (error) throw error;
    return true;
  } catch (error) {
    logger.warn(`withdrawing ${id} has to wait: ${(error as Error).message}`);
    return false;
  }
}

export async function setShared({ id, shared }: { id: string; shared: boolean }): Promise<void> {
  const scope = getActiveScope();
  const character = await getCharacter(id);
  if (!character) throw new Error('Character not found.');
  if (isBuiltIn(character)) throw new Error(msg('Cannot share a default character.'));
  const account = accountOf(scope);
  if (account && character.owner && character.owner !== account) {
    throw new Error(msg('You can only share characters you own.'));
  }
  if (shared) await publish(character);
  else {
    await inSharingTurn(id, scope, async () => {
      const becomes = account && !(await withdraw(id, account)) ? 'private' : null;
      await patchCharacter(id, (current) => ({ ...current, shared: false }), { scope, becomes });
    });
  }
  capture(shared ? 'character_shared' : 'character_unshared', { character_id: id });
}

/** Shows again what a reset of all checks has hidden. Never rejects. */
export async function remoderateResetSharedCharactersOnSignIn(userId: string): Promise<void> {
  try {
    const writer = (await isCloudWriteAllowed()) ? await writerFor(userId) : null;
    if (!writer) return;
    const { data, error } = await withTimeout('moderation reset', (signal) =>
      writer.client
        .from('characters')
        .select('id')
        .eq('owner', userId)
        .eq('shared', true)
        .is('moderation_status', null)
        .limit(RECHECKED_AT_ONCE)
        .abortSignal(signal),
    );
    if (error) {
      logger.warn(`remoderate-on-reset: query failed: ${error.message}`);
      return;
    }
    for (const { id } of data) {
      await passGate(id, writer).then(
        () => logger.info(`remoderate-on-reset: ${id} restored (${PROVIDER})`),
        () => logger.warn(`remoderate-on-reset: ${id} left hidden`),
      );
    }
  } catch (error) {
    logger.warn(`remoderate-on-reset: ${(error as Error).message}`);
  }
}
