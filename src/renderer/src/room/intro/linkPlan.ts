import { type Message, msg } from '#shared/i18n/message';
import type { LinkFailure, LinkLog, LinkMilestone } from './linkLog';

interface StatusLine {
  text: Message;
  /** The steps that must be complete before the line is shown. */
  needs: readonly LinkMilestone[];
  /** How long the line is shown at least. */
  dwell: number;
  /** The earliest time for the line, unless the companion's figure is ready before. */
  notBefore?: number;
}

const DWELL_MS = 1700;
/** The usual time for creating a figure. */
const EXPECTED_LINK_MS = 75_000;

/** The status lines of the film, in order. */
export const STATUS_LINES: readonly StatusLine[] = [
  { text: msg('Initializing RazodAdad…'), needs: [], dwell: 2000 },
  { text: msg('Sending signal to World {world}…'), needs: ['sent'], dwell: 3000 },
  { text: msg('Awaiting response…'), needs: ['sent'], dwell: 6000 },
  { text: msg('Signal received.'), needs: ['answered'], dwell: 2000 },
  {
    text: msg('Syncing world clocks…'),
    needs: ['answered'],
    dwell: DWELL_MS,
    notBefore: 0.4 * EXPECTED_LINK_MS,
  },
  {
    text: msg('Matching physics constants…'),
    needs: ['running'],
    dwell: DWELL_MS,
    notBefore: 0.6 * EXPECTED_LINK_MS,
  },
  {
    text: msg('Correcting for time dilation…'),
    needs: ['running'],
    dwell: DWELL_MS,
    notBefore: 0.8 * EXPECTED_LINK_MS,
  },
  { text: msg('Stabilizing the link…'), needs: ['baked'], dwell: DWELL_MS },
  { text: msg('Inviting {name}…'), needs: ['installed', 'host'], dwell: 3200 },
];
export const SUCCESS_LINE = msg('RazodAdad established between World 0 and World {world}.');
export const FAILURE_LINE = msg(
  'RazodAdad failed. Lost contact with World {world}. Come back later.',
);

const FIRST_LINE_MS = 700;
/** The time between the last status line and the success. */
export const LAST_LINE_MS = 3200;
/** The minimum time between the last line and the failure. */
const FAIL_BEAT_MS = 2800;
const LINK_TIMEOUT_MS = 240_000;

/** The lines of the film and their times, if nothing more happens. */
export interface LinkPlan {
  /** The start of each status line. */
  lines: readonly number[];
  success: number | null;
  fail: { at: number; failure: LinkFailure } | null;
  /** Creating the companion's figure takes too long, and continues after the film. */
  handoff?: true;
}

const PIPELINE = ['sent', 'answered', 'running', 'baked', 'installed'] as const;
type Times = Readonly<Record<LinkMilestone, number>>;

/**
 * Returns when each step was complete at the latest. A later step proves that the earlier ones
 * were.
 */
function completionTimes(at: LinkLog['at']): Times {
  const times = { host: at.host ?? Number.POSITIVE_INFINITY } as Record<LinkMilestone, number>;
  let earliest = Number.POSITIVE_INFINITY;
  for (const milestone of PIPELINE.toReversed()) {
    earliest = Math.min(earliest, at[milestone] ?? earliest);
    times[milestone] = earliest;
  }
  return times;
}

function earliestStart({ needs, notBefore }: StatusLine, times: Times): number {
  const gate = Math.max(0, ...needs.map((milestone) => times[milestone]));
  return notBefore === undefined ? gate : Math.min(Math.max(gate, notBefore), times.baked);
}

export function planLink({ at, failed }: LinkLog): LinkPlan {
  let times = completionTimes(at);
  const complete = () => Math.max(times.installed, times.host);
  const isLate = () => complete() > LINK_TIMEOUT_MS;
  const failsInTime = failed !== null && failed.at <= LINK_TIMEOUT_MS;

  const handoff =
    isLate() && times.answered <= LINK_TIMEOUT_MS && times.host <= LINK_TIMEOUT_MS && !failsInTime;
  if (handoff) times = completionTimes({ ...at, installed: LINK_TIMEOUT_MS });

  let fail: LinkPlan['fail'] = failed;
  if (isLate() && !failsInTime) fail = { at: LINK_TIMEOUT_MS, failure: 'timeout' };
  if (fail && fail.at >= complete()) fail = null;

  const lines = [FIRST_LINE_MS];
  for (const [i, line] of STATUS_LINES.entries()) {
    const before = STATUS_LINES[i - 1];
    if (!before) continue;
    const start = Math.max((lines[i - 1] ?? 0) + before.dwell, earliestStart(line, times));
    if (start === Number.POSITIVE_INFINITY || (fail && start > fail.at)) break;
    lines.push(start);
  }
  const last = lines.at(-1) ?? 0;
  if (fail) {
    return { lines, success: null, fail: { ...fail, at: Math.max(fail.at, last + FAIL_BEAT_MS) } };
  }
  const success = lines.length === STATUS_LINES.length ? last + LAST_LINE_MS : null;
  return { lines, success, fail: null, ...(handoff && { handoff }) };
}
