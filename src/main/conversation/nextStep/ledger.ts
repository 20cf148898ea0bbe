import { join } from 'node:path';
import { z } from 'zod';
import { type GameId, isGameId } from '#shared/games/names';
import type { HomeNextStep, SessionSurface } from '#shared/nextStep';
import { assertCompanionExists } from '../../companions/liveWork';
import { datedNotes, wordsOf } from '../../memory/log';
import { notesIn } from '../../profile/paths';
import { readIfThere } from '../../storage/files';
import { record } from '../../storage/record';
import { parsePlanLine } from '../../talk/planLine';
import { acceptPlayerLine, type LineNames, normalizePlayerLine } from '../../talk/playerLine';
import { latestGoal } from './goals';

/** Older plans aren't brought up again. */
export const NEXT_STEP_MAX_AGE_MS = 7 * 24 * 60 * 60_000;
/** Times from further ahead were written while the clock was wrong. */
const MAX_AHEAD_MS = 24 * 60 * 60_000;
/** For this long, it can still be stored which game or conversation a plan belongs to. */
const TAG_WINDOW_MS = 600_000;
const MAX_TAGS = 20;

const TagSchema = z.looseObject({
  /** The plan's text, reduced to its words. */
  key: z.string(),
  at: z.string(),
  surface: z.enum(['game', 'call', 'backseat', 'chat']),
  game: z.string().optional(),
  /** The plan as the player reads it. */
  line: z.string().optional().catch(undefined),
});
type Tag = z.infer<typeof TagSchema>;

/** What is known about the plans in a companion's notes: where each belongs, and which are done. */
const LedgerSchema = z.object({
  v: z.literal(1).catch(1),
  tags: z
    .array(z.unknown())
    .catch([])
    .transform((tags) => tags.flatMap((tag) => TagSchema.safeParse(tag).data ?? [])),
  consumedAt: z.iso.datetime().optional().catch(undefined),
});
type Ledger = z.infer<typeof LedgerSchema>;

const ledgerOf = (memoryDir: string) =>
  record(() => join(memoryDir, 'NEXT_STEP.json'), LedgerSchema, { indent: 0 });

/** Throws if the companion was deleted, so that her folder doesn't appear again. */
const changeLedger = (memoryDir: string, change: (ledger: Ledger) => Ledger) =>
  ledgerOf(memoryDir).change((ledger) => {
    assertCompanionExists(memoryDir);
    return change(ledger);
  });

interface Plan {
  at: number;
  step: string;
  game: GameId | null;
}

/** Returns the latest plan in the notes. Older ones are never used. */
async function newestPlan(memoryDir: string, now: number): Promise<Plan | undefined> {
  const notes = (await readIfThere(notesIn(memoryDir))) ?? '';
  let newest: Plan | undefined;
  for (const { at, text } of datedNotes(notes)) {
    const plan = at <= now + MAX_AHEAD_MS && parsePlanLine(text);
    if (plan && at >= (newest?.at ?? Number.NEGATIVE_INFINITY)) newest = { at, ...plan };
  }
  return newest;
}

const tagOf = ({ step }: Plan, { tags }: Ledger): Tag | undefined =>
  tags.findLast(({ key }) => key === wordsOf(step));

/** Returns the game that a plan is for, or `null`. */
function gameOf(plan: Plan, ledger: Ledger): GameId | null {
  const { surface, game } = tagOf(plan, ledger) ?? {};
  return surface === 'game' && isGameId(game) ? game : plan.game;
}

function isTakenUp({ at }: Plan, { consumedAt = '' }: Ledger, now: number): boolean {
  const takenUpAt = Date.parse(consumedAt);
  return at <= takenUpAt && takenUpAt <= now + MAX_AHEAD_MS;
}

const isOpen = (plan: Plan, ledger: Ledger, now: number): boolean =>
  now - plan.at <= NEXT_STEP_MAX_AGE_MS && !isTakenUp(plan, ledger, now);

/** Returns the next step for the home screen: an open plan, or else a goal in a game. */
export async function readHomeNextStep(
  memoryDir: string,
  characterId: string,
  now = Date.now(),
): Promise<HomeNextStep | null> {
  try {
    const [plan, ledger] = await Promise.all([
      newestPlan(memoryDir, now),
      ledgerOf(memoryDir).read(),
    ]);
    const text = plan && isOpen(plan, ledger, now) && textOf(plan, ledger);
    if (!text) {
      const goal = await latestGoal(memoryDir, now - NEXT_STEP_MAX_AGE_MS);
      return goal && { characterId, source: 'goal', surface: 'game', ...goal };
    }
    const tag = tagOf(plan, ledger);
    const surface = tag?.surface ?? (plan.game ? 'game' : null);
    const game = tag?.game ?? (surface === 'game' ? plan.game : null);
    return { characterId, source: 'plan', text, at: plan.at, surface, game };
  } catch {
    return null;
  }
}

const textOf = (plan: Plan, ledger: Ledger): string =>
  normalizePlayerLine(tagOf(plan, ledger)?.line) ?? displayText(plan.step);

const displayText = (step: string) =>
  step
    .replace(/\s+/g, ' ')
    .replace(/[.。\s]+$/, '')
    .replace(/^\p{Ll}/u, (letter) => letter.toUpperCase());

interface Place {
  surface: SessionSurface;
  game?: string;
  line?: string | null;
}

/** Stores where the latest plan belongs if it was just written. Resolves to whether it was. */
export async function tagLatestPlan(
  memoryDir: string,
  { surface, game, line }: Place,
  names: LineNames,
  now = Date.now(),
): Promise<boolean> {
  const plan = await newestPlan(memoryDir, now);
  if (!plan || Math.abs(now - plan.at) > TAG_WINDOW_MS) return false;
  const key = wordsOf(plan.step);
  const accepted = acceptPlayerLine(line, names);
  const at = new Date(plan.at).toISOString();
  const tag = { key, at, surface, ...(game && { game }), ...(accepted && { line: accepted }) };
  await changeLedger(memoryDir, (ledger) => ({
    ...ledger,
    tags: [...ledger.tags.filter((other) => other.key !== key), tag].slice(-MAX_TAGS),
  }));
  return true;
}

export interface LastPlan {
  at: number;
  /** In the companion's own words. */
  step: string;
  /** The game that the plan is for. */
  game: GameId | null;
  /** As the home screen shows it. */
  text: string;
  /** Whether `text` was written for the player. Otherwise it is the companion's own note. */
  isForPlayer: boolean;
  /** When the two took it up by meeting again; `null` while it is open. */
  takenUpAt: number | null;
}

/** Returns the latest plan, or `null` if there is none or it is too old. */
export async function readLastPlan(memoryDir: string, now = Date.now()): Promise<LastPlan | null> {
  const [plan, ledger] = await Promise.all([
    newestPlan(memoryDir, now),
    ledgerOf(memoryDir).read(),
  ]);
  if (!plan || now - plan.at > NEXT_STEP_MAX_AGE_MS) return null;
  return {
    at: plan.at,
    step: plan.step,
    game: gameOf(plan, ledger),
    text: textOf(plan, ledger),
    isForPlayer: normalizePlayerLine(tagOf(plan, ledger)?.line) !== null,
    takenUpAt: isTakenUp(plan, ledger, now) ? Date.parse(ledger.consumedAt ?? '') : null,
  };
}

/** How user and companion meet again. */
export interface Meeting {
  /** The game that they play. */
  game?: GameId;
  /** Whether they only write. */
  isChat?: boolean;
  now?: number;
}

/** Returns the open plan if it fits this meeting, in the companion's own words. */
export async function readOpenPlan(
  memoryDir: string,
  { game, now = Date.now() }: Meeting = {},
): Promise<Pick<Plan, 'step' | 'game'> | null> {
  const [plan, ledger] = await Promise.all([
    newestPlan(memoryDir, now),
    ledgerOf(memoryDir).read(),
  ]);
  if (!plan || !isOpen(plan, ledger, now)) return null;
  const planGame = gameOf(plan, ledger);
  return game && planGame && planGame !== game ? null : { step: plan.step, game: planGame };
}

/**
 * Marks the latest plan as taken up if it fits this meeting. Resolves to whether it did. A chat takes
 * up only plans from chats, and a game no plan for another game.
 */
export async function consumeNextStep(
  memoryDir: string,
  { game, isChat = false, now = Date.now() }: Meeting = {},
): Promise<boolean> {
  const plan = await newestPlan(memoryDir, now);
  if (!plan) return false;
  let consumed = false;
  await changeLedger(memoryDir, (ledger) => {
    const planGame = gameOf(plan, ledger);
    const fitsMeeting = isChat
      ? !planGame && tagOf(plan, ledger)?.surface === 'chat'
      : !game || !planGame || planGame === game;
    consumed = fitsMeeting && !isTakenUp(plan, ledger, now);
    return consumed ? { ...ledger, consumedAt: new Date(now).toISOString() } : ledger;
  });
  return consumed;
}

/** Opens the latest plan again, because it is still to come. Resolves to whether it was closed. */
export async function reopenPlan(memoryDir: string): Promise<boolean> {
  const now = Date.now();
  const plan = await newestPlan(memoryDir, now);
  if (!plan) return false;
  const before = new Date(plan.at - 1).toISOString();
  let reopened = false;
  await changeLedger(memoryDir, (ledger) => {
    reopened = isTakenUp(plan, ledger, now);
    return reopened ? { ...ledger, consumedAt: before } : ledger;
  });
  return reopened;
}
