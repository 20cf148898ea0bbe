import { endsWithProfile } from '../service/endings';
import { capture } from '../telemetry/analytics';
import { noteSurface } from '../telemetry/surfaces';

const IDLE_TIMEOUT_MS = 300_000;

interface ChatSession {
  startedAt: number;
  lastAt: number;
  /** Lines of the user. */
  messages: number;
  idle: NodeJS.Timeout;
}

type EndReason = 'idle' | 'quit' | 'account_switch';

/** By companion. A written chat has no beginning and no end of its own; five quiet minutes are one. */
const sessions = new Map<string, ChatSession>();

endsWithProfile('chat sessions', (reason) =>
  endAllChatSessions(reason === 'app_quit' ? 'quit' : reason),
);

/** The user wrote to her; answers with how many lines that makes in this session. */
export function noteChatMessage(characterId: string): number {
  const now = Date.now();
  const idle = setTimeout(() => endChatSession(characterId, 'idle'), IDLE_TIMEOUT_MS).unref();
  const session = sessions.get(characterId);
  if (!session) {
    sessions.set(characterId, { startedAt: now, lastAt: now, messages: 1, idle });
    capture('chat_session_started', { character_id: characterId });
    return 1;
  }
  clearTimeout(session.idle);
  session.idle = idle;
  session.lastAt = now;
  noteSurface('chat');
  return ++session.messages;
}

function endChatSession(characterId: string, reason: EndReason): void {
  const session = sessions.get(characterId);
  if (!session) return;
  const { startedAt, lastAt, messages, idle } = session;
  clearTimeout(idle);
  sessions.delete(characterId);
  const duration_ms = Math.max(0, lastAt - startedAt);
  capture('chat_session_ended', { character_id: characterId, duration_ms, messages, reason });
}

function endAllChatSessions(reason: EndReason): void {
  for (const id of [...sessions.keys()]) endChatSession(id, reason);
}
