import type { CreateQuota } from '#shared/ipc/companions';
import { MAX_CREATIONS_PER_DAY } from '#shared/limits';
import { loadConfig, updateConfig } from '../config/store';
import { logger } from '../service/log';

const CREATION_WINDOW_MS = 24 * 60 * 60_000;

/** Returns whether another companion may be created today. Unreadable settings never block it. */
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

/** Returns the times of creation within the last 24 hours, oldest first. */
const lastDay = (times: readonly string[] = []): number[] =>
  times
    .map((time) => Date.parse(time))
    // Times in the future come from a clock that was ahead: ignore them.
    .filter((time) => time <= Date.now() && Date.now() - time < CREATION_WINDOW_MS)
    .sort((a, b) => a - b);
