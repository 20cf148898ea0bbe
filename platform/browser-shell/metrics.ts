import { readFileSync } from 'node:fs';
import type { ProcessMetric } from 'electron';

const TICKS_A_SECOND = 100;
const PAGE_KB = 4;

/** The time of the last measurement of each process, and its processor time until then. */
let last = new Map<number, { at: number; ticks: number }>();

/**
 * Returns what this process and its children have used since the last call. Works only on Linux.
 */
export function getAppMetrics(): ProcessMetric[] {
  const at = performance.now();
  const now: typeof last = new Map();
  const metrics = withChildren(process.pid).flatMap((pid) => {
    const facts = read(pid);
    if (!facts) return [];
    const { ticks, pages } = facts;
    const before = last.get(pid) ?? { at: at - process.uptime() * 1000, ticks: 0 };
    now.set(pid, { at, ticks });
    const seconds = (ticks - before.ticks) / TICKS_A_SECOND;
    const percentCPUUsage = (seconds * 100_000) / Math.max(1, at - before.at);
    return [
      {
        pid,
        type: pid === process.pid ? 'Browser' : 'Utility',
        creationTime: 0,
        cpu: { percentCPUUsage, idleWakeupsPerSecond: 0 },
        memory: { workingSetSize: pages * PAGE_KB, peakWorkingSetSize: pages * PAGE_KB },
      } satisfies ProcessMetric,
    ];
  });
  last = now;
  return metrics;
}

function withChildren(pid: number): number[] {
  try {
    const children = readFileSync(`/proc/${pid}/task/${pid}/children`, 'utf8');
    return [pid, ...children.split(' ').filter(Boolean).map(Number).flatMap(withChildren)];
  } catch {
    return [pid]; // it has just ended
  }
}

function read(pid: number): { ticks: number; pages: number } | undefined {
  try {
    // The second value is the name in brackets, which can contain anything.
    const [, rest = ''] = /^.*\) (.*)$/s.exec(readFileSync(`/proc/${pid}/stat`, 'utf8')) ?? [];
    const fields = rest.split(' ').map(Number);
    const [user = 0, system = 0] = fields.slice(11);
    return { ticks: user + system, pages: fields[21] ?? 0 };
  } catch {
    return undefined;
  }
}
