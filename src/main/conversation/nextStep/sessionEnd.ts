import type { CallEndReason } from '#shared/calls';
import { getCharacter } from '../../companions/characters';
import { isPlaying } from '../../companions/playing';
import type { EndReason } from '../../service/endings';
import { capture } from '../../telemetry/analytics';
import type { PageEnd } from '../../windows/pageEnd';
import type { Goodbye } from '../goodbyes';
import { yieldToNewSession } from './check';
import { checkGame, type EndedGame } from './gameCheck';
import type { Meeting } from './ledger';
import { afterOutcome, noteNewSessionForQuit, persistQuitSession } from './pendingCheck';
import { placePlan, takeUpPlan } from './placePlan';
import { CHAT_MIN_PLAYER_MESSAGES, checkTalk } from './talkCheck';

interface EndedChat {
  characterId: string;
  startedAt: number;
  lastAt: number;
  messages: number;
}

/** The two meet again: what was asked about their last time is past, and what they planned begins. */
export function meetAgain(characterId: string, meeting?: Meeting): Promise<void> {
  yieldToNewSession(characterId);
  noteNewSessionForQuit(characterId);
  return takeUpPlan(characterId, meeting);
}

/** Finds out whether a written chat left something to pick up next time. */
export function endChat(chat: EndedChat, reason: 'idle' | 'quit' | 'account_switch'): void {
  const { characterId, startedAt, lastAt, messages } = chat;
  const durationMs = Math.max(0, lastAt - startedAt);
  const ended = { characterId, surface: 'chat', durationMs, endedAt: lastAt } as const;
  if (reason === 'account_switch') notAsked(ended, reason, 'not_covered');
  // Her game has heard it all.
  else if (isPlaying(characterId)) notAsked(ended, reason, 'in_game');
  else if (messages < CHAT_MIN_PLAYER_MESSAGES) notAsked(ended, reason, 'trivial');
  else if (reason === 'idle') void checkTalk({ ...chat, surface: 'chat' });
  else askNextTime(ended, reason);
}

/** What else than the two of them ends a call. */
export type MainEndReason = EndReason | PageEnd;

interface EndedCall {
  characterId: string;
  durationMs: number;
  /** Hers, when it was she who hung up. */
  goodbye: Goodbye | null;
}

/** Ends of calls that neither of the two wanted, and that another call may follow at once. */
const BROKEN_OFF: readonly string[] = [
  'account_switch',
  'renderer_gone',
  'renderer_reload',
] satisfies MainEndReason[];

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
  if (goodbye) await keepGoodbye(ended, reason, goodbye);
  else if (isPlaying(characterId)) notAsked(ended, reason, 'in_game');
  else if (isQuitting) askNextTime(ended, reason);
  else if (BROKEN_OFF.includes(reason)) notAsked(ended, reason, 'not_covered');
  else {
    const startedAt = endedAt - durationMs;
    await checkTalk({ characterId, surface: 'call', startedAt, lastAt: endedAt });
  }
}

/** How players end a game. After any other end, such as a crash, the companion isn't asked. */
const BY_PLAYER: readonly string[] = ['user_stop', 'world_closed', 'disconnected'];

interface LeftGame extends EndedGame {
  /** Hers, when it was she who left. */
  goodbye: Goodbye | null;
}

/** Finds out whether a game left something to pick up next time; whether only the next start asks. */
export async function endedGame(
  { goodbye, ...game }: LeftGame,
  reason: string,
): Promise<{ isAskedLater: boolean }> {
  const ended = { ...game, surface: 'game', endedAt: Date.now() } as const;
  if (goodbye) await keepGoodbye(ended, reason, goodbye);
  else if (reason === 'app_quit') return { isAskedLater: askNextTime(ended, reason) };
  else if (!BY_PLAYER.includes(reason)) notAsked(ended, reason, 'not_covered');
  else if (afterOutcome(await checkGame(game), 0) === 'retry') {
    // What has ended the game may keep her model from answering, too.
    return { isAskedLater: persistQuitSession(ended) };
  }
  return { isAskedLater: false };
}

/** Notes where the plan belongs that she has made as she left. */
async function keepGoodbye(ended: Ended, reason: string, { plan }: Goodbye): Promise<void> {
  notAsked(ended, reason, 'goodbye', plan !== null);
  if (!plan) return;
  const { characterId, surface, game } = ended;
  const about = { character_id: characterId, source: 'companion', surface, ...(game && { game }) };
  capture('next_step_saved', about);
  const character = await getCharacter(characterId);
  const placed = { line: plan.line, game: plan.game ?? game ?? null };
  if (character) await placePlan(characterId, surface, placed, character.name);
}

type Ended = Parameters<typeof persistQuitSession>[0];

/** Leaves the question for the next start of the program; whether there is one. */
function askNextTime(ended: Ended, reason: string): boolean {
  const isLeft = persistQuitSession(ended);
  notAsked(ended, reason, isLeft ? 'deferred' : 'trivial');
  return isLeft;
}

/** Tells analytics that nobody asks what a session left open. */
export const notAsked = (
  {
    characterId,
    surface,
    game,
    durationMs,
  }: { characterId: string; surface: string; game?: string | undefined; durationMs: number },
  end_reason: string,
  outcome: string,
  saved = false,
): void =>
  capture('next_step_checked', {
    character_id: characterId,
    source: 'player_end',
    surface,
    ...(game && { game }),
    saved,
    outcome,
    reached_model: false,
    end_reason,
    duration_s: Math.round(durationMs / 1000),
  });
