import { settlesWithin } from '../../../main/service/settlesWithin';
import { Failure } from '../../body';

const OPENS_MS = 5000;

/**
 * Waits until a chest or furnace is open. The game doesn't answer if it stays shut, for example
 * because a block is on top of it.
 */
export async function whenOpen<T>(opening: Promise<T>): Promise<T> {
  const failure = new Failure('refused', "it doesn't open: maybe something is on top of it");
  if (!(await settlesWithin(opening, OPENS_MS))) throw failure;
  return opening.catch(() => {
    throw failure;
  });
}
