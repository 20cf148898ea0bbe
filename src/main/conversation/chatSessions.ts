import { trackScopedWrite } from '../profile/barrier';
import { onProfileEnd } from '../service/endings';
import { capture } from '../telemetry/analytics';
import { noteSurface } from '../telemetry/surfaces';

const IDLE_TIMEOUT_MS = 300_000;

interface ChatSession {
  startedAt: number;
  lastAt: number;
  /** How many lines the user has written. */
  messages: number;
  idle: NodeJS.Timeout;
}

type EndReason = 'idle' | 'quit' | 'account_switch';

/** By companion. A written chat has no clear end, so five quiet minutes end a session. */
const sessions = new Map<string, ChatSession>();

onProfileEnd('chat sessions', (reason) =>
  endAllChatSessions(reason === 'app_quit' ? 'quit' : reason),
);

// Loaded when a chat begins, because there is no time for it during a quit.
const loadSessionEnd = () => import('./nextStep/sessionEnd');

/** Counts a line that the user wrote. Returns how many there are in this session. */
export function noteChatMessage(characterId: string): number {
  const now = Date.now();
  const idle = setTimeout(() => endChatSession(characterId, 'idle'), IDLE_TIMEOUT_MS).unref();
  const session = sessions.get(characterId);
  if (!session) {
    sessions.set(characterId, { startedAt: now, lastAt: now, messages: 1, idle });
    capture('chat_session_started', { character_id: characterId });
    const meeting = loadSessionEnd().then(({ meetAgain }) =>
      meetAgain(characterId, { isChat: true }),
    );
    void trackScopedWrite(meeting).catch(() => {});
    return 1;
  }
  clearTimeout(session.idle);
  session.idle = idle;
  session.lastAt = now;
  noteSurface('chat');
  return ++session.messages;
}

async function endChatSession(characterId: string, reason: EndReason): Promise<void> {
  const session = sessions.get(characterId);
  if (!session) return;
  const { startedAt, lastAt, messages, idle } = session;
  clearTimeout(idle);
  sessions.delete(characterId);
  const duration_ms = Math.max(0, lastAt - startedAt);
  capture('chat_session_ended', { character_id: characterId, duration_ms, messages, reason });
  const { checkEndedChat } = await loadSessionEnd();
  checkEndedChat({ characterId, startedAt, lastAt, messages }, reason);
}

async function endAllChatSessions(reason: EndReason): Promise<void> {
  await Promise.all([...sessions.keys()].map((id) => endChatSession(id, reason)));
}
