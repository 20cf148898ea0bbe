import { logger } from './log';
import { settlesWithin } from './settlesWithin';

/** The stages of a quit. `app/shutdown.ts` lists their order and time limits. */
export type Stage = 'sessions' | 'room' | 'analytics' | 'bots' | 'servers';

export type EndReason = 'account_switch' | 'app_quit';

interface Ending {
  stage: Stage;
  name: string;
  end: (reason: EndReason) => void | Promise<void>;
  outlivesProfile?: boolean;
}

const endings = new Set<Ending>();

function register(ending: Ending): () => void {
  endings.add(ending);
  return () => void endings.delete(ending);
}

/**
 * Runs `end` when the account changes, and in its stage of a quit. Returns a function that
 * unregisters it.
 */
export const onProfileEnd = (
  name: string,
  end: Ending['end'],
  stage: Stage = 'sessions',
): (() => void) => register({ stage, name, end });

/** Runs `end` only when the program quits. Use it for what serves every account. */
export const onProgramEnd = (
  stage: Stage,
  name: string,
  end: () => void | Promise<void>,
): (() => void) => register({ stage, name, end, outlivesProfile: true });

/**
 * Ends everything of one stage in parallel. Logs what failed or still runs after `timeoutMs`. Never
 * rejects.
 */
export async function endStage(stage: Stage, reason: EndReason, timeoutMs: number): Promise<void> {
  const warn = (name: string, trouble: string) =>
    logger.warn(`${reason.replace('_', ' ')}: ${name} ${trouble}`);
  const due = [...endings].filter(
    (ending) => ending.stage === stage && (reason === 'app_quit' || !ending.outlivesProfile),
  );
  const running = new Set(due);
  const work = due.map(async (ending) => {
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
