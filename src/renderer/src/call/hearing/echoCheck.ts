import { normalizeTokens, textOverlap } from './echo';
import type { EchoQuestion } from './types';

/** A companion's line, from when it could be heard until when; 0 while it still plays. */
export interface AudibleLine {
  text: string;
  t0: number;
  t1: number;
}

const SAME_WORDS = 0.65;
const BEFORE_MS = 1500;
const AFTER_MS = 500;

/** Whether the microphone heard a companion's own words from the loudspeaker. */
export function micEchoCheck(
  { text, t0, t1, purpose }: EchoQuestion,
  lines: readonly AudibleLine[],
): boolean {
  if (normalizeTokens(text).length < (purpose === 'barge' ? 2 : 3)) return false;
  return lines.some(
    (line) =>
      line.t0 <= t1 + AFTER_MS &&
      (line.t1 === 0 || line.t1 >= t0 - BEFORE_MS) &&
      textOverlap(text, line.text) >= SAME_WORDS,
  );
}
