import { timeLimit } from '../../../main/service/timeLimit';
import { unlessAborted } from '../../../main/service/unlessAborted';
import { Failure } from '../../body';

const OPENS_MS = 5000;

/**
 * Waits until a chest or furnace is open. The game doesn't answer if it stays shut, for example
 * because a block is on top of it.
 */
export async function whenOpen<T>(opening: Promise<T>): Promise<T> {
  try {
    return await unlessAborted(opening, timeLimit(OPENS_MS));
  } catch {
    throw new Failure('refused', "it doesn't open: maybe something is on top of it");
  }
}
