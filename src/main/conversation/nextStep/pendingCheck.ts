import { existsSync, mkdirSync, rmSync } from 'node:fs';
import { readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { SessionDigestSchema } from '#shared/games/botMessages';
import { GAME_IDS } from '#shared/games/names';
import { parseObjectText } from '#shared/json';
import { assertCompanionExists } from '../../companions/liveWork';
import { readRecent } from '../../history/transcript';
import { getAiBackendKind } from '../../llm/backendKind';
import { paths } from '../../profile/paths';
import { currentUserId } from '../../profile/scope';
import { loggerFor } from '../../service/log';
import { writeFileDurable, writeFileDurableSync } from '../../storage/durable';
import { readIfThere } from '../../storage/files';
import { type CheckOutcome, PLAYER_END_MIN_MS } from './check';
import { checkGame } from './gameCheck';
import { NEXT_STEP_MAX_AGE_MS } from './ledger';
import { checkTalk } from './talkCheck';

const PENDING_MAX_ATTEMPTS = 3;
const LATER_SESSION_MARGIN_MS = 60_000;
const RECENT_ROWS = 80;

const PendingSchema = z.object({
  v: z.literal(1),
  characterId: z.string().min(1),
  surface: z.enum(['chat', 'call', 'game']),
  game: z.enum(GAME_IDS).optional(),
  /** What was said in the game. */
  digest: SessionDigestSchema.optional().catch(undefined),
  durationMs: z.number().min(0),
  endedAt: z.number().min(0),
  attempts: z.int().optional(),
});
type Pending = z.infer<typeof PendingSchema>;

const log = loggerFor('kez/next-step');

const pendingIn = (memoryDir: string) => join(memoryDir, 'PENDING_NEXT_STEP.json');

const toText = (pending: Pending) => `${JSON.stringify(pending)}\n`;

/** The companions that the user has talked to in this run. Their earlier sessions don't count. */
const metAgain = new Set<string>();

/**
 * Stores a session, so that the next start asks about it. Returns whether it did.
 */
export function persistQuitSession(session: Omit<Pending, 'v' | 'attempts'>): boolean {
  if (session.durationMs < PLAYER_END_MIN_MS) return false;
  try {
    const memoryDir = paths.memoryDir(session.characterId);
    assertCompanionExists(memoryDir);
    // Synchronous, because the process may exit before a promise settles.
    mkdirSync(memoryDir, { recursive: true });
    writeFileDurableSync(pendingIn(memoryDir), toText({ v: 1, ...session }));
    return true;
  } catch {
    return false;
  }
}

/**
 * Runs a check of a session that has just ended. If a quit or a failure leaves it without an answer,
 * the next start repeats it. Resolves to whether it will.
 */
export async function checkNowOrLater(
  session: Omit<Pending, 'v' | 'attempts'>,
  check: () => Promise<CheckOutcome>,
): Promise<boolean> {
  const path = pendingIn(paths.memoryDir(session.characterId));
  // Store it first, because a quit doesn't wait. A new session deletes it again.
  persistQuitSession(session);
  const isDone = afterOutcome(await check(), 0) === 'delete';
  if (isDone) await rm(path, { force: true }).catch(() => {});
  return existsSync(path);
}

export function noteNewSessionForQuit(characterId: string): void {
  const memoryDir = paths.memoryDir(characterId);
  metAgain.add(memoryDir);
  try {
    rmSync(pendingIn(memoryDir), { force: true });
  } catch {}
}

/** Asks the model about the sessions that the last quit ended. */
export async function runPendingQuitNextSteps(): Promise<void> {
  const root = join(paths.profileRoot(), 'memory');
  for (const id of await readdir(root).catch(() => [])) {
    const memoryDir = join(root, id);
    const outcome = await runPendingFor(memoryDir).catch(() => null);
    if (outcome) log.info(`app-quit check: ${outcome}`);
  }
}

async function runPendingFor(memoryDir: string): Promise<string | null> {
  const path = pendingIn(memoryDir);
  const text = await readIfThere(path);
  if (text === undefined) return null;
  const deleteFile = async (reason: string) => {
    await rm(path, { force: true });
    return reason;
  };
  const { data: pending } = PendingSchema.safeParse(parseObjectText(text));
  if (!pending) return deleteFile('unreadable');
  const { characterId, endedAt, attempts = 0 } = pending;
  if (Date.now() - endedAt > NEXT_STEP_MAX_AGE_MS) return deleteFile('expired');
  const rows = await readRecent(characterId, RECENT_ROWS).catch(() => []);
  const metSince = rows.some(
    ({ role, ts }) => role === 'system' && ts > endedAt + LATER_SESSION_MARGIN_MS,
  );
  if (metSince || metAgain.has(memoryDir)) return deleteFile('superseded');
  if ((await getAiBackendKind()) === 'cloud-proxy' && !currentUserId()) return 'not_ready';

  const late_hours = Math.max(0, Math.round((Date.now() - endedAt) / 360_000) / 10);
  const rest = { source: 'app_quit', eventProps: { late_hours } } as const;
  const outcome = await check(pending, rest);
  if (metAgain.has(memoryDir)) return 'superseded';
  const next = afterOutcome(outcome, attempts);
  if (next === 'delete') await rm(path, { force: true });
  if (next === 'retry')
    await writeFileDurable(path, toText({ ...pending, attempts: attempts + 1 }));
  return `${outcome}, file ${next}`;
}

function check(
  { characterId, surface, game = 'minecraft', digest, durationMs, endedAt }: Pending,
  rest: Parameters<typeof checkTalk>[1],
): Promise<CheckOutcome> {
  const options = { yieldAlways: true };
  if (surface === 'game')
    return checkGame({ characterId, game, digest, durationMs }, rest, options);
  const talk = { characterId, surface, startedAt: endedAt - durationMs, lastAt: endedAt };
  return checkTalk(talk, rest, options);
}

export function afterOutcome(outcome: CheckOutcome, attempts: number): 'keep' | 'retry' | 'delete' {
  if (outcome === 'busy' || outcome === 'cancelled') return 'keep';
  const isTemporary = outcome === 'error' || outcome === 'timeout' || outcome === 'offline';
  return isTemporary && attempts + 1 < PENDING_MAX_ATTEMPTS ? 'retry' : 'delete';
}
