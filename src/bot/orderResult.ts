import { settlesWithin } from '../main/service/settlesWithin';
import { unlessAborted } from '../main/service/unlessAborted';

/** How long a busy game may take to answer an order that was cancelled. */
const ANSWER_MS = 10_000;

/**
 * Returns the result of an order that the game cancels once the signal aborts. Rejects then, unless
 * the game had already carried it out: otherwise she would do it again later.
 */
export async function orderResult<Result extends { ok: boolean }>(
  result: Promise<Result>,
  signal: AbortSignal,
): Promise<Result> {
  try {
    return await unlessAborted(result, signal);
  } catch (error) {
    const last = (await settlesWithin(result, ANSWER_MS)) ? await result : undefined;
    if (!last?.ok) throw error;
    return last;
  }
}
