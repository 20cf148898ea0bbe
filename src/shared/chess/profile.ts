export interface ChessProfile {
  elo: number;
  /** The companion's style in her own words, such as "trades everything". */
  styleNote: string;
  /** "user" if the user has set the strength. It then doesn't adapt. */
  source: 'auto' | 'user';
}

export const MIN_ELO = 400;
export const MAX_ELO = 2000;
export const STYLE_NOTE_MAX = 400;
/** The strength if the persona says nothing about chess. */
export const USUAL_ELO = 900;

/** How far the strength may move from the companion's own. */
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

/** Returns the strength for the next game. */
export function effectiveElo(base: number, offset: number): number {
  const { lo, hi } = offsetRange(base);
  const own = Number.isFinite(offset) ? Math.round(offset) : 0;
  return within(MIN_ELO, Math.round(base + within(lo, own, hi)), MAX_ELO);
}

/** Returns the new offset: weaker after the user has lost, a little stronger after a win. */
export function nextEloOffset(offset: number, winner: 'player' | 'ai', base: number): number {
  const { lo, hi } = offsetRange(base);
  const now = within(lo, Math.round(offset), hi);
  return winner === 'ai' ? Math.max(lo, now - LOSS_STEP) : Math.min(hi, now + WIN_STEP);
}
