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
  /** Of the new install. */
  version: text,
  nsisDir: text,
  perMachine: z.literal(true).optional().catch(undefined),
  /** The process that installs. */
  pid: number,
  /** Tries are counted anew when the rule has another number here. */
  epoch: number,
  attempts: z.number().catch(0),
  cleanupAttempts: z.number().catch(0),
  /** When the old copy last started the new one in its place. */
  redirectAt: number,
  /** When the new copy last started; absent from a redirect until then. */
  velopackSeenAt: number,
  at: z.number().catch(0),
  error: text,
});
export type MoveState = z.infer<typeof StateSchema>;

/** How far the move to the new installer is; null before it begins, or where nobody can tell. */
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
