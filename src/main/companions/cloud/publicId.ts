import { getClient } from '../../hosted/client';
import { withTimeout } from '../../hosted/withTimeout';
import { accountOf } from '../../profile/scope';
import { logger } from '../../service/log';
import { patchCharacter } from '../characters';
import { processNext } from './syncWorker';

/** Uploads a new companion, and notes the tag that the backend gives. Never rejects. */
export async function fetchPublicId(id: string, scope: string): Promise<void> {
  if (!accountOf(scope)) return;
  try {
    await processNext();
    const client = await getClient();
    const { data, error } = await withTimeout(`public id ${id}`, (signal) =>
      client.from('characters').select('public_id').eq('id', id).limit(1).abortSignal(signal),
    );
    if (error) throw new Error(error.message);
    const public_id: unknown = data[0]?.public_id;
    if (typeof public_id !== 'string' || !/^[A-Z0-9]{4}$/.test(public_id)) return;
    await patchCharacter(id, (character) => ({ ...character, public_id }), {
      scope,
      onlyHere: true,
    });
  } catch (error) {
    const { message } = error as Error;
    logger.warn(`generateUnique public_id fetch-back failed for ${id}: ${message}`);
  }
}
