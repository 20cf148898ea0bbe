import { z } from 'zod';
import { paths } from '../profile/paths';
import { record } from '../storage/record';

const WINDOW_MS = 24 * 3_600_000;
/** The wait after the last attempt, by the number of attempts within a day. */
const LADDER_MS = [0, 30_000, 120_000, 480_000];
const MAX_WAIT_MS = 1_800_000;

const file = record(
  paths.signupAttemptsPath,
  z.object({
    attempts: z
      .array(z.unknown())
      .catch([])
      .transform((stamps) => stamps.filter((stamp) => Number.isFinite(stamp)) as number[]),
  }),
);

/**
 * Returns the attempts of the last day. Ignores times far in the future, from when the clock was
 * wrong.
 */
const recent = (attempts: number[], now: number) =>
  attempts.filter((at) => now - at < WINDOW_MS && at - now < MAX_WAIT_MS).sort((a, b) => a - b);

/** Returns how many milliseconds the next sign-up on this device must wait. Never rejects. */
export async function checkSignupCooldown(now = Date.now()): Promise<number> {
  const { attempts } = await file.read().catch(() => ({ attempts: [] }));
  const remembered = recent(attempts, now);
  const wait = LADDER_MS[remembered.length] ?? MAX_WAIT_MS;
  return Math.max(0, (remembered.at(-1) ?? 0) + wait - now);
}

/** Stores the time of an attempt. Never rejects: a failure to store it is ignored. */
export async function recordSignupAttempt(now = Date.now()): Promise<void> {
  await file
    .change(({ attempts }) => ({ attempts: [...recent(attempts, now), now] }))
    .catch(() => {});
}
