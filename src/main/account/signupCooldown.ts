import { z } from 'zod';
import { paths } from '../profile/paths';
import { record } from '../storage/record';

const WINDOW_MS = 24 * 3_600_000;
/** How long to wait after the last attempt, by how many there were within a day. */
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

/** Those of the last day. One that lies far ahead was noted by a clock that went wrong. */
const recent = (attempts: number[], now: number) =>
  attempts.filter((at) => now - at < WINDOW_MS && at - now < MAX_WAIT_MS).sort((a, b) => a - b);

/** How many milliseconds this device's next sign-up has to wait. Never rejects. */
export async function checkSignupCooldown(now = Date.now()): Promise<number> {
  const { attempts } = await file.read().catch(() => ({ attempts: [] }));
  const remembered = recent(attempts, now);
  const wait = LADDER_MS[remembered.length] ?? MAX_WAIT_MS;
  return Math.max(0, (remembered.at(-1) ?? 0) + wait - now);
}

/** Never rejects: what can't be noted is forgotten. */
export async function recordSignupAttempt(now = Date.now()): Promise<void> {
  await file
    .change(({ attempts }) => ({ attempts: [...recent(attempts, now), now] }))
    .catch(() => {});
}
