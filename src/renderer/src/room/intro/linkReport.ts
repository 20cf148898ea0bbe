/*
 * Condenses the log and the plan of a link into one flat record of rounded durations and a few
 * labels. The plan supplies how long each line was on screen up to the moment the film ended, and
 * the log supplies which step took longest.
 */
import type { LinkFailure, LinkLog, LinkMilestone } from './linkLog';
import type { LinkPlan } from './linkPlan';

type LinkOutcome = 'success' | 'failed' | 'abandoned';

export interface LinkReport {
  outcome: LinkOutcome;
  total_ms: number;
  lines_shown: number;
  failure?: LinkFailure;
  handoff?: 1;
  /** The step that took longest. */
  slowest?: LinkMilestone;
  slowest_ms?: number;
  /** How long each line was shown, as `line_1_ms`. */
  [line: `line_${number}_ms`]: number;
}

/** Returns what analytics may know about the link. */
export function linkReport(
  { at }: LinkLog,
  { lines, success, fail, handoff }: LinkPlan,
  endedAt: number,
  outcome: LinkOutcome,
): LinkReport {
  const shown = lines.filter((start) => start <= endedAt);
  const report: LinkReport = {
    outcome,
    total_ms: Math.max(0, Math.round(endedAt)),
    lines_shown: shown.length,
  };
  for (const [i, start] of shown.entries()) {
    // A line lasts until the next one, the success or the failure, but not beyond the end of the
    // film. With lines at 700 and 2700 and an end at 4000, the times are 2000 and 1300.
    const next = lines[i + 1] ?? success ?? fail?.at ?? Number.POSITIVE_INFINITY;
    report[`line_${i + 1}_ms`] = Math.round(Math.min(next, endedAt) - start);
  }
  if (outcome === 'failed' && fail) report.failure = fail.failure;
  if (handoff && success !== null && success <= endedAt) report.handoff = 1;

  const { sent, answered, running, baked, installed, host } = at;
  // Measures from the first start that is known, and gives `undefined` if the step or all its
  // starts are missing, so that it can't become the slowest.
  const since = (end: number | undefined, ...starts: (number | undefined)[]) => {
    const start = starts.find((time) => time !== undefined);
    return end === undefined || start === undefined ? undefined : end - start;
  };
  const waits: [LinkMilestone, number | undefined][] = [
    ['sent', sent],
    ['answered', since(answered, sent, 0)],
    ['running', since(running, answered)],
    ['baked', since(baked, running, answered, 0)],
    ['installed', since(installed, baked)],
    ['host', host],
  ];
  for (const [milestone, wait] of waits) {
    // On a tie the earlier entry stays. Rounding waits until after the loop, so that it can't
    // create ties.
    if (wait === undefined || wait <= (report.slowest_ms ?? Number.NEGATIVE_INFINITY)) continue;
    report.slowest = milestone;
    report.slowest_ms = wait;
  }
  if (report.slowest_ms !== undefined) {
    report.slowest_ms = Math.max(0, Math.round(report.slowest_ms));
  }
  return report;
}
