import type { CreateQuota } from '#shared/ipc/companions';
import { MAX_CREATIONS_PER_DAY } from '#shared/limits';
import { loadConfig, updateConfig } from '../config/store';
import { logger } from '../service/log';

const CREATION_WINDOW_MS = 24 * 60 * 60_000;

/** Whether a companion may be made today; settings that can't be read never forbid it. */
export async function checkCreateQuota(): Promise<CreateQuota> {
  const config = await loadConfig().catch(() => null);
  const recent = lastDay(config?.creation_times);
  const oldest = recent[0];
  return oldest === undefined || recent.length < MAX_CREATIONS_PER_DAY
    ? { blocked: false, resetsAt: null }
    : { blocked: true, resetsAt: new Date(oldest + CREATION_WINDOW_MS).toISOString() };
}

export async function recordCreation(): Promise<void> {
  try {
    await updateConfig((config) => {
      const times = [...lastDay(config.creation_times), Date.now()];
      return { ...config, creation_times: times.map((time) => new Date(time).toISOString()) };
    });
  } catch (error) {
    logger.warn(`recordCreation failed: ${(error as Error).message}`);
  }
}

/** The creations of the last 24 hours, oldest first. */
const lastDay = (times: readonly string[] = []): number[] =>
  times
    .map((time) => Date.parse(time))
    // A clock that was ahead leaves times that are still to come.
    .filter((time) => time <= Date.now() && Date.now() - time < CREATION_WINDOW_MS)
    .sort((a, b) => a - b);
