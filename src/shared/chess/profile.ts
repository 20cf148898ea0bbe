/** How a companion plays chess. */
export interface ChessProfile {
  elo: number;
  /** In her own way, as "trades everything". */
  styleNote: string;
  /** "user" for a strength that was set by hand, and so stays as it is. */
  source: 'auto' | 'user';
}

export const MIN_ELO = 400;
export const MAX_ELO = 2000;
export const STYLE_NOTE_MAX = 400;
/** Of somebody whose persona tells nothing of it. */
export const USUAL_ELO = 900;

/** How much somebody who adapts to the user may be off their own strength. */
const MIN_OFFSET = -600;
const MAX_OFFSET = 200;
const LOSS_STEP = 100;
const WIN_STEP = 50;

const within = (low: number, value: number, high: number) => Math.min(high, Math.max(low, value));

function offsetRange(base: number): { lo: number; hi: number } {
  return {
    lo: Math.min(0, Math.max(MIN_OFFSET, MIN_ELO - base)),
    hi: Math.max(0, Math.min(MAX_OFFSET, MAX_ELO - base)),
  };
}

/** How strong somebody plays whose own strength is `base`. */
export function effectiveElo(base: number, offset: number): number {
  const { lo, hi } = offsetRange(base);
  const own = Number.isFinite(offset) ? Math.round(offset) : 0;
  return within(MIN_ELO, Math.round(base + within(lo, own, hi)), MAX_ELO);
}

/** A user who lost meets somebody weaker next time, and one who won somebody a little stronger. */
export function nextEloOffset(offset: number, winner: 'player' | 'ai', base: number): number {
  const { lo, hi } = offsetRange(base);
  const now = within(lo, Math.round(offset), hi);
  return winner === 'ai' ? Math.max(lo, now - LOSS_STEP) : Math.min(hi, now + WIN_STEP);
}
