/** How a companion moves by herself. Lengths are shares of her height in the room. */
export const DEFAULT_IDLE_CONFIG = {
  breathPeriodMs: 4600,
  breathAmp: 0.007,
  swayLeanDeg: 0.2,
  swayDrift: 0.0015,

  /** The companion shifts in her seat after the minimum gap, plus the mean gap on average. */
  shiftMinGapMs: 9000,
  shiftMeanGapMs: 26_000,
  shiftRange: 0.014,
  shiftStep: 0.009,
  shiftMinMs: 1400,
  shiftMaxMs: 2300,

  /** The minimum and the mean gap between walks out of view. */
  walkMinGapMs: 9 * 60_000,
  walkMeanGapMs: 6 * 60_000,
  awayMinMs: 10_000,
  awayMaxMs: 40_000,
  standMs: 1100,
  sitMs: 1300,
  standLift: 0.055,
  walkScale: 0.97,
  /** Per second. */
  walkSpeed: 0.65,
  stepHz: 1.6,
  stepBob: 0.012,
  stepLeanDeg: 0.9,
  travelLeanDeg: 1.3,

  /** How long the companion takes no walk, and how long she sits still, after she was busy. */
  busyHoldMs: 2 * 60_000,
  busyShiftHoldMs: 4000,
};
export type IdleConfig = typeof DEFAULT_IDLE_CONFIG;
