import { LAST_LINE_MS, type LinkPlan } from './linkPlan';

/** The light that fills the sky before the link is complete. */
interface Climax {
  build: number;
  peak: number;
  /** From `dim` to `fill`, one colour gradually covers everything. */
  dim: number;
  fill: number;
  /** Skips the bright light. */
  calm: boolean;
}

/** The part of the film after the link is complete. */
export interface After {
  success: number;
  textOut: number;
  /** From `lift` to `clear`, the colour fades and the companion enters. */
  lift: number;
  clear: number;
  linked: number;
  fadeAt: number;
  end: number;
}

/** The times of everything in the film, in milliseconds since its start. */
export interface IntroTimes {
  lines: readonly number[];
  fail: number | null;
  success: number | null;
  climax: Climax | null;
  after: After | null;
  /** When the user skipped the rest; `null` if they didn't. */
  skip: number | null;
}

export type IntroBeat = 'tunnel' | 'link' | 'port' | 'linked';

/** Relative to the last status line. */
const CLIMAX = { build: 500, peak: 1500, dim: 1550, fill: 2700, calm: false };
const CALM_CLIMAX = { build: 400, peak: 400, dim: 400, fill: 2000, calm: true };

/** Relative to the success. */
export const AFTER: After = {
  success: 0,
  textOut: 3200,
  lift: 4400,
  clear: 7200,
  linked: 7800,
  fadeAt: 9400,
  end: 10_000,
};
const CALM_AFTER: After = {
  success: 0,
  textOut: 2800,
  lift: 4000,
  clear: 6800,
  linked: 7200,
  fadeAt: 8600,
  end: 9200,
};

const SKIP_SOLID_MS = 1200;
const SKIP_LIFT_MS = 200;

const shiftTimes = <T extends Climax | After>(times: T, by: number): T =>
  Object.fromEntries(
    Object.entries(times).map(([key, time]) => [key, typeof time === 'number' ? time + by : time]),
  ) as unknown as T;

export function introTimes(
  plan: LinkPlan,
  isReduced: boolean,
  skip: number | null = null,
): IntroTimes {
  const { lines, success } = plan;
  const fail = plan.fail?.at ?? null;
  const after = isReduced ? CALM_AFTER : AFTER;
  const last = success === null ? null : success - LAST_LINE_MS;

  const isInTime = last === null || (skip !== null && skip < last + CLIMAX.build);
  if (skip !== null && isInTime && (fail === null || skip < fail)) {
    const fill = skip + SKIP_SOLID_MS;
    return {
      lines: lines.filter((at) => at <= skip),
      success: null,
      fail: null,
      skip,
      climax: { build: skip, peak: skip, dim: skip, fill, calm: true },
      after: shiftTimes(after, fill + SKIP_LIFT_MS - after.lift),
    };
  }
  if (success === null || last === null) {
    return { lines, fail, success: null, climax: null, after: null, skip: null };
  }
  return {
    lines,
    fail,
    success,
    skip: null,
    climax: shiftTimes(isReduced ? CALM_CLIMAX : CLIMAX, last),
    after: shiftTimes(after, success),
  };
}

/** Returns the part of the film at `t`. */
export function beatAt({ after }: IntroTimes, t: number): IntroBeat {
  if (!after || t < after.success) return 'tunnel';
  if (t < after.clear) return 'link';
  return t < after.linked ? 'port' : 'linked';
}
