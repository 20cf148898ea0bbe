import type { CallEndReason } from '#shared/calls';
import { getCharacter } from '../../companions/characters';
import { isPlaying } from '../../companions/playing';
import { capture } from '../../telemetry/analytics';
import type { SavedPlan } from '../goodbyes';
import { yieldToNewSession } from './check';
import { consumeNextStep } from './ledger';
import { noteNewSessionForQuit, persistQuitSession } from './pendingCheck';
import { placePlan } from './placePlan';
import { CHAT_MIN_PLAYER_MESSAGES, checkTalk } from './talkCheck';

interface EndedChat {
  characterId: string;
  startedAt: number;
  lastAt: number;
  messages: number;
}

/** The user talks to a companion again: what was asked about their last time belongs to the past. */
export function meetAgain(characterId: string): void {
  yieldToNewSession(characterId);
  noteNewSessionForQuit(characterId);
}

/** The user writes to a companion again; whether that takes up a plan. */
export function beginChat(characterId: string, memoryDir: string): Promise<boolean> {
  meetAgain(characterId);
  return consumeNextStep(memoryDir, { onlyForChat: true });
}

/** Finds out whether a written chat left something to pick up next time. */
export function endChat(chat: EndedChat, reason: 'idle' | 'quit' | 'account_switch'): void {
  const { characterId, startedAt, lastAt, messages } = chat;
  const durationMs = Math.max(0, lastAt - startedAt);
  const ended = { characterId, surface: 'chat', durationMs, endedAt: lastAt } as const;
  if (reason === 'account_switch') notAsked(ended, reason, 'not_covered');
  else if (messages < CHAT_MIN_PLAYER_MESSAGES) notAsked(ended, reason, 'trivial');
  else if (reason === 'idle') void checkTalk({ ...chat, surface: 'chat' });
  else askNextTime(ended, reason);
}

/** What else than the two of them ends a call. */
export type MainEndReason = 'account_switch' | 'app_quit' | 'window_closed';

interface EndedCall {
  characterId: string;
  durationMs: number;
  /** Hers, when it was she who hung up. */
  goodbye: { plan: SavedPlan | null } | null;
}

/** Finds out whether a call left something to pick up next time. */
export async function endedCall(
  { characterId, durationMs, goodbye }: EndedCall,
  reason: CallEndReason | MainEndReason | 'unspecified',
): Promise<void> {
  const endedAt = Date.now();
  const ended = { characterId, surface: 'call', durationMs, endedAt } as const;
  // A Mac's program goes on without a window.
  const isQuitting =
    reason === 'app_quit' || (reason === 'window_closed' && process.platform !== 'darwin');
  if (goodbye) {
    notAsked(ended, reason, 'goodbye', goodbye.plan !== null);
    if (goodbye.plan) await keepGoodbyePlan(characterId, goodbye.plan);
  } else if (isPlaying(characterId)) notAsked(ended, reason, 'in_game');
  else if (isQuitting) askNextTime(ended, reason);
  else if (reason === 'account_switch') notAsked(ended, reason, 'not_covered');
  else {
    const startedAt = endedAt - durationMs;
    await checkTalk({ characterId, surface: 'call', startedAt, lastAt: endedAt });
  }
}

async function keepGoodbyePlan(characterId: string, plan: SavedPlan): Promise<void> {
  capture('next_step_saved', { character_id: characterId, source: 'companion', surface: 'call' });
  const character = await getCharacter(characterId);
  if (character) await placePlan(characterId, 'call', plan, character.name);
}

type Ended = Parameters<typeof persistQuitSession>[0];

/** Leaves the question for the next start of the program. */
const askNextTime = (ended: Ended, reason: string): void =>
  notAsked(ended, reason, persistQuitSession(ended) ? 'deferred' : 'trivial');

const notAsked = (
  { characterId, surface, durationMs }: Ended,
  end_reason: string,
  outcome: string,
  saved = false,
): void =>
  capture('next_step_checked', {
    character_id: characterId,
    source: 'player_end',
    surface,
    saved,
    outcome,
    reached_model: false,
    end_reason,
    duration_s: Math.round(durationMs / 1000),
  });
