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
import { checkNowOrLater, noteNewSessionForQuit, persistQuitSession } from './pendingCheck';
import { placePlan, takeUpPlan } from './placePlan';
import { CHAT_MIN_PLAYER_MESSAGES, checkTalk } from './talkCheck';

interface EndedChat {
  characterId: string;
  startedAt: number;
  lastAt: number;
  messages: number;
}

/** Ends checks of earlier sessions, and takes up the plan from last time. */
export function meetAgain(characterId: string, meeting?: Meeting): Promise<void> {
  yieldToNewSession(characterId);
  noteNewSessionForQuit(characterId);
  return takeUpPlan(characterId, meeting);
}

/** Finds out whether a written chat left something to pick up next time. */
export function checkEndedChat(chat: EndedChat, reason: 'idle' | 'quit' | 'account_switch'): void {
  const { characterId, startedAt, lastAt, messages } = chat;
  const durationMs = Math.max(0, lastAt - startedAt);
  const ended = { characterId, surface: 'chat', durationMs, endedAt: lastAt } as const;
  if (reason === 'account_switch') trackSkippedCheck(ended, reason, 'not_covered');
  // The game asks about everything that was said in the meantime.
  else if (isPlaying(characterId)) trackSkippedCheck(ended, reason, 'in_game');
  else if (messages < CHAT_MIN_PLAYER_MESSAGES) trackSkippedCheck(ended, reason, 'trivial');
  else if (reason === 'idle') {
    void checkNowOrLater(ended, () => checkTalk({ ...chat, surface: 'chat' }));
  } else askAtNextStart(ended, reason);
}

/** Ends of a call that neither the user nor the companion chose. */
export type MainEndReason = EndReason | PageEnd;

interface EndedCall {
  characterId: string;
  durationMs: number;
  /** Set if the companion hung up. */
  goodbye: Goodbye | null;
}

/** After these ends, the call may soon be continued. */
const INTERRUPTED: readonly string[] = [
  'account_switch',
  'renderer_gone',
  'renderer_reload',
] satisfies MainEndReason[];

/** Finds out whether a call left something to pick up next time. */
export async function checkEndedCall(
  { characterId, durationMs, goodbye }: EndedCall,
  reason: CallEndReason | MainEndReason | 'unspecified',
): Promise<void> {
  const endedAt = Date.now();
  const ended = { characterId, surface: 'call', durationMs, endedAt } as const;
  // On a Mac, the program keeps running without a window.
  const isQuitting =
    reason === 'app_quit' || (reason === 'window_closed' && process.platform !== 'darwin');
  if (goodbye) await keepGoodbye(ended, reason, goodbye);
  else if (isPlaying(characterId)) trackSkippedCheck(ended, reason, 'in_game');
  else if (isQuitting) askAtNextStart(ended, reason);
  else if (INTERRUPTED.includes(reason)) trackSkippedCheck(ended, reason, 'not_covered');
  else {
    const startedAt = endedAt - durationMs;
    const talk = { characterId, surface: 'call', startedAt, lastAt: endedAt } as const;
    await checkNowOrLater(ended, () => checkTalk(talk));
  }
}

/** How players end a game. After any other end, such as a crash, the model isn't asked. */
const BY_PLAYER: readonly string[] = ['user_stop', 'world_closed', 'disconnected'];

interface LeftGame extends EndedGame {
  /** Set if the companion left. */
  goodbye: Goodbye | null;
}

/** Finds out what a game left to pick up next time. Resolves to whether the next start asks. */
export async function checkEndedGame(
  { goodbye, ...game }: LeftGame,
  reason: string,
): Promise<{ isAskedLater: boolean }> {
  const ended = { ...game, surface: 'game', endedAt: Date.now() } as const;
  if (goodbye) await keepGoodbye(ended, reason, goodbye);
  else if (reason === 'app_quit') return { isAskedLater: askAtNextStart(ended, reason) };
  else if (!BY_PLAYER.includes(reason)) trackSkippedCheck(ended, reason, 'not_covered');
  else return { isAskedLater: await checkNowOrLater(ended, () => checkGame(game)) };
  return { isAskedLater: false };
}

/** Stores the plan that a companion made in her goodbye. */
async function keepGoodbye(ended: Ended, reason: string, { plan }: Goodbye): Promise<void> {
  trackSkippedCheck(ended, reason, 'goodbye', plan !== null);
  if (!plan) return;
  const { characterId, surface, game } = ended;
  const about = { character_id: characterId, source: 'companion', surface, ...(game && { game }) };
  capture('next_step_saved', about);
  const character = await getCharacter(characterId);
  const placed = { line: plan.line, game: plan.game ?? game ?? null };
  if (character) await placePlan(characterId, surface, placed, character.name);
}

type Ended = Parameters<typeof persistQuitSession>[0];

/** Leaves the question for the next start of the program. Returns whether it did. */
function askAtNextStart(ended: Ended, reason: string): boolean {
  const isStored = persistQuitSession(ended);
  trackSkippedCheck(ended, reason, isStored ? 'deferred' : 'trivial');
  return isStored;
}

/** Records for analytics that the model isn't asked what a session left open. */
export const trackSkippedCheck = (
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
