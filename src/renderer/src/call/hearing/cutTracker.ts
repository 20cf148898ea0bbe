import type { Span } from './types';

const MAX_AGE_MS = 20_000;
export const MAX_CUT_CHARS = 300;

export interface Cut {
  speakerId: string;
  line: string;
}

/** Remembers whose line the user broke off, until their words have been understood. */
export function createCutTracker() {
  let cut: (Cut & { at: number }) | null = null;
  return {
    note(speakerId: string | null, line: string, at: number): void {
      cut = speakerId ? { speakerId, line: line.trim().slice(0, MAX_CUT_CHARS), at } : null;
    },
    /** The cut that an utterance made, told once. */
    take(now: number, { t0 }: Span): Cut | null {
      const taken = cut;
      cut = null;
      return taken && now - taken.at <= MAX_AGE_MS && t0 <= taken.at ? taken : null;
    },
  };
}
