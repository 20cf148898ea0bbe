import { logger } from './log';
import { settlesWithin } from './settlesWithin';

type EndReason = 'account_switch' | 'app_quit';

interface Ending {
  name: string;
  end: (reason: EndReason) => void | Promise<void>;
}

const endings = new Set<Ending>();

/** `end` runs when the profile's work ends; the returned function takes it off the list again. */
export function endsWithProfile(name: string, end: Ending['end']): () => void {
  const ending = { name, end };
  endings.add(ending);
  return () => void endings.delete(ending);
}

/**
 * Ends everything registered, side by side; names on the log what failed or was still running after
 * `timeoutMs`. Never rejects.
 */
export async function endProfileWork(reason: EndReason, timeoutMs: number): Promise<void> {
  const warn = (name: string, trouble: string) =>
    logger.warn(`${reason.replace('_', ' ')}: ${name} ${trouble}`);
  const running = new Set(endings);
  const work = [...endings].map(async (ending) => {
    try {
      await ending.end(reason);
    } catch (error) {
      warn(ending.name, `failed: ${(error as Error).message}`);
    }
    running.delete(ending);
  });
  await settlesWithin(Promise.all(work), timeoutMs);
  for (const { name } of running) warn(name, `still running after ${timeoutMs}ms`);
}
