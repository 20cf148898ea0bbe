import type { ChatMessage } from '#shared/chatMessage';
import { codeOf } from '#shared/codedError';
import { GAME_NAMES } from '#shared/games/names';
import type { SessionSurface } from '#shared/nextStep';
import { getCharacter } from '../../companions/characters';
import { whileHers } from '../../companions/liveWork';
import { PLAYER_END_NEXT_STEP_SYSTEM } from '../../companions/nextTime';
import { readKnowledgeForPrompt } from '../../knowledge/store';
import { buildLlmProvider } from '../../llm/provider';
import { sectionsOf } from '../../memory/sections';
import { formatChatTimestamp } from '../../memory/stamps';
import { withScopedTurn } from '../../profile/barrier';
import { notesIn, paths } from '../../profile/paths';
import { loggerFor } from '../../service/log';
import { readIfThere } from '../../storage/files';
import { capture } from '../../telemetry/analytics';
import { keepInMemory } from '../memory';
import { shortId } from '../turns';
import { type LastPlan, readLastPlan } from './ledger';
import { placePlan, settlePlan } from './placePlan';
import { nextStepMemoryLine, parsePlanLine } from './planLine';
import { type ProposedPlan, parsePlayerEndReply } from './reply';

/** A shorter session leaves nothing open. */
export const PLAYER_END_MIN_MS = 120_000;
const PLAYER_END_TIMEOUT_MS = 15_000;
const PLAYER_END_MAX_TOKENS = 150;
const DEDUPE_WINDOW_MS = 60_000;
const DIGEST_LINES = 16;
const MEMORY_LINES = 8;
const LINE_CHARS = 200;
const KNOWLEDGE_BYTES = 4096;

/** A session that has ended, as far as the question needs it. */
export interface EndedSession {
  characterId: string;
  surface: SessionSurface;
  /** "a text chat" */
  activity: string;
  durationMs: number;
  /** The end of what was said, oldest first. */
  lines: readonly ChatMessage[];
  playerLines: number;
  minPlayerLines: number;
  source?: 'player_end' | 'app_quit';
  eventProps?: Record<string, number>;
}

export type CheckOutcome =
  'saved' | 'none' | 'trivial' | 'no_character' | 'timeout' | 'error' | 'busy' | 'cancelled';

const log = loggerFor('kez/next-step');

interface Check {
  run: AbortController;
  /** A model on this computer has no time for two things at once. */
  yields: boolean;
  reachedModel: boolean;
}
const running = new Map<string, Check>();
const startedAt = new Map<string, number>();

/** Lets a check of the companion go where the session that begins needs its model. */
export function yieldToNewSession(characterId: string): void {
  const check = running.get(characterId);
  if (check?.yields) check.run.abort();
}

/**
 * Asks the companion's model whether a session left something to pick up next time, and notes it
 * down. Never rejects.
 */
export async function startPlayerEndNextStep(
  session: EndedSession,
  { yieldAlways = false } = {},
): Promise<CheckOutcome> {
  const { characterId } = session;
  const now = Date.now();
  if (running.has(characterId) || now - (startedAt.get(characterId) ?? 0) < DEDUPE_WINDOW_MS) {
    report(session, 'busy');
    return 'busy';
  }
  startedAt.set(characterId, now);
  return whileHers(characterId, 'next step', async (run) => {
    const check: Check = { run, yields: true, reachedModel: false };
    running.set(characterId, check);
    const outcome = await withScopedTurn(() => ask(session, check, yieldAlways)).catch(
      (error: Error): CheckOutcome => {
        if (run.signal.aborted || codeOf(error) === 'ACCOUNT_SWITCHING') return 'cancelled';
        log.warn(`check for ${shortId(characterId)} failed: ${error.message}`);
        return codeOf(error) === 'LLM_TIMEOUT' ? 'timeout' : 'error';
      },
    );
    running.delete(characterId);
    if (outcome !== 'cancelled') report(session, outcome, check.reachedModel);
    return outcome;
  });
}

async function ask(
  session: EndedSession,
  check: Check,
  yieldAlways: boolean,
): Promise<CheckOutcome> {
  const { characterId, durationMs, playerLines, minPlayerLines } = session;
  if (durationMs < PLAYER_END_MIN_MS || playerLines < minPlayerLines) return 'trivial';
  const llm = await buildLlmProvider();
  check.yields = yieldAlways || llm.kind === 'ollama';
  const character = await getCharacter(characterId);
  if (!character) return 'no_character';
  const memoryDir = paths.memoryDir(characterId);
  const [notes, knowledge, last] = await Promise.all([
    readIfThere(notesIn(memoryDir)).catch(() => ''),
    readKnowledgeForPrompt(characterId, KNOWLEDGE_BYTES),
    readLastPlan(memoryDir).catch(() => null),
  ]);
  check.reachedModel = true;
  const { signal } = check.run;
  const { text } = await llm.call({
    system: buildSystem(character.name),
    messages: [{ role: 'user', content: buildQuestion(session, { notes, knowledge, last }) }],
    maxTokens: PLAYER_END_MAX_TOKENS,
    timeoutMs: PLAYER_END_TIMEOUT_MS,
    signal,
  });
  signal.throwIfAborted();
  const isSame = last !== null && /^\W*same\b/i.test(text);
  const plan = isSame ? null : parsePlayerEndReply(text);
  if (plan) return (await save(session, plan, character.name)) ? 'saved' : 'none';
  await settlePlan(characterId, { stays: isSame });
  return 'none';
}

const buildSystem = (name: string) => {
  // "mira" begins a sentence on the home screen.
  const cardName = /\p{Lu}/u.test(name)
    ? name
    : name.replace(/\p{Ll}/u, (letter) => letter.toUpperCase());
  const games = new Intl.ListFormat('en-GB', { type: 'disjunction' });
  return PLAYER_END_NEXT_STEP_SYSTEM.replaceAll('{card_name}', () => cardName)
    .replaceAll('{name}', () => name)
    .replaceAll('{games}', games.format(Object.values(GAME_NAMES)));
};

interface Known {
  notes?: string;
  knowledge: string;
  last: LastPlan | null;
}

function buildQuestion(
  { activity, durationMs, lines }: EndedSession,
  { notes = '', knowledge, last }: Known,
): string {
  const minutes = Math.max(1, Math.round(durationMs / 60_000));
  const said = lines
    .slice(-DIGEST_LINES)
    .map(({ role, text }) => `${role === 'user' ? 'player' : 'you'}: ${inOneLine(text)}`);
  const memories = sectionsOf(notes)
    .flatMap(({ notes }) => notes)
    .map((note) => note.replace(/^- \[[^\]]*\]\s*/, ''))
    .filter((note) => !parsePlanLine(note))
    .slice(-MEMORY_LINES)
    .map((note) => `- ${inOneLine(note)}`);
  return [
    `Session: ${activity}, about ${minutes} ${minutes === 1 ? 'minute' : 'minutes'}. The player ended it.`,
    'Your goals when it ended: none.',
    said.length > 0
      ? ['The end of the conversation, oldest first:', ...said].join('\n')
      : 'Nobody said anything near the end.',
    ...(memories.length > 0 ? [['Some of your recent memories:', ...memories].join('\n')] : []),
    ...(knowledge ? [`What the player gave you to know:\n${knowledge}`] : []),
    ...(last
      ? [
          `Up next since ${formatChatTimestamp(last.at)}: "${last.step}". Now it is ${formatChatTimestamp(Date.now())}. Where that is still to come, reply with only the word same, also when nobody spoke of it.`,
        ]
      : []),
    'Reply with the three lines (note:, player: and game:), or with none.',
  ].join('\n\n');
}

const inOneLine = (text: string) => text.replace(/\s+/g, ' ').trim().slice(0, LINE_CHARS);

async function save(
  { characterId, surface }: EndedSession,
  plan: ProposedPlan,
  name: string,
): Promise<boolean> {
  const note = nextStepMemoryLine(plan.step, plan.game);
  if (!(await keepInMemory(characterId, note))) return false;
  await placePlan(characterId, surface, plan, name);
  return true;
}

function report(session: EndedSession, outcome: CheckOutcome, reached_model = false): void {
  const { characterId, surface, source = 'player_end', durationMs, eventProps } = session;
  const about = { character_id: characterId, source, surface, ...eventProps };
  const saved = outcome === 'saved';
  const duration_s = Math.max(0, Math.round(durationMs / 1000));
  capture('next_step_checked', { ...about, saved, outcome, reached_model, duration_s });
  if (saved) capture('next_step_saved', about);
}
