import { setTimeout as sleep } from 'node:timers/promises';

const SPAWN_BUSY_DELAYS_MS = [200, 400, 800, 1600];

type Spawned<T> = { retries: number } & ({ ok: true; value: T } | { ok: false; error: string });

/**
 * Starts a process. Retries while an installer or a virus scanner locks the program. Before each
 * retry, `recheck` may return a reason to give up.
 */
export async function spawnWhenFree<T>(
  start: () => T,
  options: {
    onBusy?: (retry: number, delayMs: number) => void;
    recheck?: () => string | null | Promise<string | null>;
  } = {},
): Promise<Spawned<T>> {
  for (let retries = 0; ; retries++) {
    try {
      return { ok: true, value: start(), retries };
    } catch (error) {
      const delay = SPAWN_BUSY_DELAYS_MS[retries];
      const { code, message } = error as NodeJS.ErrnoException;
      if (code !== 'EBUSY' || delay === undefined) return { ok: false, error: message, retries };
      options.onBusy?.(retries + 1, delay);
      await sleep(delay);
    }
    const changed = await options.recheck?.();
    if (changed) return { ok: false, error: changed, retries: retries + 1 };
  }
}
