import { parseObjectText } from '#shared/json';

/** A longer pause between two lines of a call means another call. */
const SESSION_GAP_MS = 5 * 60_000;
// A call that ran on by itself: for long, with many lines, and hardly a pause between them.
const FLAG_MIN_SPAN_MS = 15 * 60_000;
const FLAG_MIN_USER_ROWS = 50;
const FLAG_MAX_MEDIAN_USER_GAP_S = 15;

export interface VoiceSession {
  start: number;
  end: number;
  rows: number;
  userTimes: number[];
}

/** When a line of a transcript was said, if that was on a call. */
export function callTimeOf(line: string): number | undefined {
  return callRow(line)?.ts;
}

function callRow(line: string): { ts: number; isUser: boolean } | undefined {
  // Most lines were written, and needn't be read to know it.
  const row = line.includes('"voice"') ? parseObjectText(line) : undefined;
  const { voice, ts, role } = row ?? {};
  return voice === true && typeof ts === 'number' ? { ts, isUser: role === 'user' } : undefined;
}

/** The calls that the lines of a transcript hold; whatever else was said ends one. */
export function findVoiceSessions(lines: readonly string[]): VoiceSession[] {
  const sessions: VoiceSession[] = [];
  let current: VoiceSession | undefined;
  for (const line of lines) {
    const row = callRow(line);
    if (!row) {
      current = undefined;
      continue;
    }
    const { ts, isUser } = row;
    if (!current || ts - current.end > SESSION_GAP_MS) {
      current = { start: ts, end: ts, rows: 0, userTimes: [] };
      sessions.push(current);
    }
    current.end = ts;
    current.rows++;
    if (isUser) current.userTimes.push(ts);
  }
  return sessions;
}

/** The usual pause between two lines of the user, in seconds. */
export function medianGapS({ userTimes }: VoiceSession): number {
  const gaps = userTimes.slice(1).map((time, i) => (time - (userTimes[i] ?? time)) / 1000);
  return gaps.sort((a, b) => a - b)[Math.floor(gaps.length / 2)] ?? Number.POSITIVE_INFINITY;
}

export const isRunaway = (session: VoiceSession): boolean =>
  session.end - session.start >= FLAG_MIN_SPAN_MS &&
  session.userTimes.length >= FLAG_MIN_USER_ROWS &&
  medianGapS(session) <= FLAG_MAX_MEDIAN_USER_GAP_S;
