import { capture } from '../../telemetry/analytics';
import { CHAT_MIN_PLAYER_MESSAGES, checkChat } from './chatCheck';
import { yieldToNewSession } from './check';
import { consumeChatPlan } from './ledger';
import { noteNewSessionForQuit, persistQuitSession } from './pendingCheck';

interface EndedChat {
  characterId: string;
  startedAt: number;
  lastAt: number;
  messages: number;
}

/** The user writes to a companion again; whether that takes up a plan. */
export function beginChat(characterId: string, memoryDir: string): Promise<boolean> {
  yieldToNewSession(characterId);
  noteNewSessionForQuit(characterId);
  return consumeChatPlan(memoryDir);
}

/** Finds out whether a written chat left something to pick up next time. */
export function endChat(chat: EndedChat, reason: 'idle' | 'quit' | 'account_switch'): void {
  const { characterId, startedAt, lastAt, messages } = chat;
  const durationMs = Math.max(0, lastAt - startedAt);
  const notRun = (outcome: string) =>
    capture('next_step_checked', {
      character_id: characterId,
      source: 'player_end',
      surface: 'chat',
      saved: false,
      outcome,
      reached_model: false,
      end_reason: reason,
      duration_s: Math.round(durationMs / 1000),
    });
  if (reason === 'account_switch') notRun('not_covered');
  else if (messages < CHAT_MIN_PLAYER_MESSAGES) notRun('trivial');
  else if (reason === 'idle') void checkChat(chat);
  else
    notRun(
      persistQuitSession({ characterId, durationMs, endedAt: lastAt }) ? 'deferred' : 'trivial',
    );
}
