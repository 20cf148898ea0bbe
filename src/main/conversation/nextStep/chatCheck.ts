import type { ChatMessage } from '#shared/chatMessage';
import { readRecent } from '../../history/transcript';
import { type CheckOutcome, type EndedSession, startPlayerEndNextStep } from './check';

const WINDOW_LEAD_MS = 5000;
const WINDOW_TAIL_MS = 300_000;
const RECENT_ROWS = 80;
export const CHAT_MIN_PLAYER_MESSAGES = 4;

interface ChatSpan {
  characterId: string;
  startedAt: number;
  lastAt: number;
  /** Lines of the player, as far as they were counted. */
  messages?: number;
}

type Rest = Pick<EndedSession, 'source' | 'eventProps'>;

/** Asks what a written chat left open. */
export async function checkChat(
  span: ChatSpan,
  rest: Rest = {},
  ways?: { yieldAlways?: boolean },
): Promise<CheckOutcome> {
  const { characterId, startedAt, lastAt, messages = 0 } = span;
  const rows = await readRecent(characterId, RECENT_ROWS).catch((): ChatMessage[] => []);
  const lines = rows.filter(
    ({ role, voice, ts }) =>
      role !== 'system' &&
      !voice &&
      ts >= startedAt - WINDOW_LEAD_MS &&
      ts <= lastAt + WINDOW_TAIL_MS,
  );
  const session: EndedSession = {
    characterId,
    surface: 'chat',
    activity: 'a text chat',
    durationMs: Math.max(0, lastAt - startedAt),
    lines,
    playerLines: Math.max(messages, lines.filter(({ role }) => role === 'user').length),
    minPlayerLines: CHAT_MIN_PLAYER_MESSAGES,
    ...rest,
  };
  return startPlayerEndNextStep(session, ways);
}
