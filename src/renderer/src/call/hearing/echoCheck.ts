import { normalizeTokens, textOverlap } from './echo';
import { type ScreenEars, screenEchoCheck } from './screenEchoCheck';
import type { AudibleLine, EchoQuestion, Span } from './types';

const SAME_WORDS = 0.65;
/** An utterance is cut out with a little of what came before it, so it may touch a line that is over. */
const TOGETHER_MS = 400;
const LEAST_WORDS = { utterance: 3, barge: 2, 'first word': 1 };
const MAX_LINES = 24;

/** What companions have said lately, and when each line really sounded. */
export class AudibleLines {
  private lines: readonly AudibleLine[] = [];
  /** The line that she may go on with. */
  private held: string | undefined;

  begin(text: string): void {
    this.end();
    this.lines = [...this.lines, { text, t0: Date.now(), t1: 0 }].slice(-MAX_LINES);
  }

  end(): void {
    this.held = undefined;
    this.lines = this.lines.map((line) => (line.t1 ? line : { ...line, t1: Date.now() }));
  }

  pause(): void {
    const line = this.lines.find(({ t1 }) => t1 === 0)?.text;
    this.end();
    this.held = line;
  }

  resume(): void {
    if (this.held !== undefined) this.begin(this.held);
  }

  /** Whether the microphone heard companions or the shared screen, and not the user. */
  async echoes(heard: EchoQuestion, screen: ScreenEars | null): Promise<boolean> {
    if (normalizeTokens(heard.text).length === 0) return false;
    return (
      micEchoCheck(heard, this.lines) ||
      (screen !== null && (await screenEchoCheck(heard, this.lines, screen)))
    );
  }

  gapBefore = (said: Span): number | null => companionAudioGapMs(this.lines, said);
}

/**
 * Whether the microphone heard a companion's own words from the loudspeaker. Only what sounded
 * together with her can be that: people answer in the words that they were asked in.
 */
export function micEchoCheck(
  { text, t0, t1, purpose }: EchoQuestion,
  lines: readonly AudibleLine[],
): boolean {
  if (normalizeTokens(text).length < LEAST_WORDS[purpose]) return false;
  const togetherMs = purpose === 'first word' ? 0 : TOGETHER_MS;
  return lines.some(
    (line) =>
      Math.min(t1, line.t1 || t1) - Math.max(t0, line.t0) >= togetherMs &&
      textOverlap(text, line.text) >= SAME_WORDS,
  );
}

/** How long after the nearest companion's line the user spoke; 0 when both did, null without any. */
export function companionAudioGapMs(
  lines: readonly AudibleLine[],
  { t0, t1 }: Span,
): number | null {
  const gaps = lines
    .filter((line) => line.t0 <= t1)
    .map((line) => (line.t1 === 0 ? 0 : Math.max(0, t0 - line.t1)));
  return gaps.length > 0 ? Math.min(...gaps) : null;
}
