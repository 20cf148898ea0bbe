import { readFileSync } from 'node:fs';
import { z } from 'zod';
import { parseText } from '#shared/json';
import { paths } from '../../profile/paths';
import { atomicWriteSync } from '../../storage/durable';
import { log } from './places';

const text = z.string().min(1).optional().catch(undefined);
const number = z.number().optional().catch(undefined);

const StateSchema = z.object({
  phase: z.enum(['installing', 'installed', 'failed', 'done']),
  /** The version of the new installation. */
  version: text,
  nsisDir: text,
  perMachine: z.literal(true).optional().catch(undefined),
  /** The process that runs the setup program. */
  pid: number,
  /** The rule's `epoch` at the last attempt. A new one resets the number of attempts. */
  epoch: number,
  attempts: z.number().catch(0),
  cleanupAttempts: z.number().catch(0),
  /** When the old copy last started the new one instead. */
  redirectAt: number,
  /** When the new copy last started. Removed by each redirect. */
  velopackSeenAt: number,
  at: z.number().catch(0),
  error: text,
});
export type MoveState = z.infer<typeof StateSchema>;

/** Returns the state of the move, or `null` if it hasn't begun or can't be read. */
export function readState(): MoveState | null {
  try {
    return (
      StateSchema.safeParse(parseText(readFileSync(paths.installMovePath(), 'utf8'))).data ?? null
    );
  } catch {
    return null;
  }
}

export function writeState(state: MoveState): void {
  try {
    atomicWriteSync(paths.installMovePath(), JSON.stringify({ ...state, at: Date.now() }, null, 1));
  } catch (error) {
    log(`state write failed: ${(error as Error).message}`);
  }
}
