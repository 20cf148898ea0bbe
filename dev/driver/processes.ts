import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';

/** The living processes whose environment or command line names the folder. */
function processesOn(folder: string): number[] {
  const found = lookFor(folder);
  // Whoever ends during a look may have started another, which that look didn't see.
  return found.length > 0 ? found : lookFor(folder);
}

function lookFor(folder: string): number[] {
  if (!existsSync('/proc/self/environ')) return [];
  const names = (pid: number, file: string) => {
    try {
      return readFileSync(`/proc/${pid}/${file}`, 'utf8').includes(folder);
    } catch {
      return false; // ended meanwhile, or another user's
    }
  };
  return readdirSync('/proc')
    .map(Number)
    .filter((pid) => pid && (names(pid, 'environ') || names(pid, 'cmdline')));
}

const TICK_MS = 10;

/** What processes have taken so far. */
export interface Usage {
  /** The processor time. */
  ms: number;
  /** How often each of their threads has begun to wait, and so was woken before. */
  waits: Map<string, number>;
}

/** What these processes, and those that they started, have taken so far. */
export function usageOn(folder: string): Usage {
  const roots = new Set(processesOn(folder));
  const all = new Map<number, { parent: number; ms: number }>();
  for (const pid of readdirSync('/proc').map(Number)) {
    try {
      // After the name, which may hold anything: the 2nd is the parent, the 12th and 13th the time.
      const [, facts = ''] = /.*\) (.*)/.exec(readFileSync(`/proc/${pid}/stat`, 'utf8')) ?? [];
      const numbers = facts.split(' ').map(Number);
      const [parent = 0, own = 0, system = 0] = [numbers[1], numbers[11], numbers[12]];
      all.set(pid, { parent, ms: (own + system) * TICK_MS });
    } catch {
      // no process, or one that has ended meanwhile
    }
  }
  const belongs = (pid: number): boolean =>
    roots.has(pid) || (all.has(pid) && belongs(all.get(pid)?.parent ?? 0));
  const usage: Usage = { ms: 0, waits: new Map() };
  for (const [pid, { ms }] of all) {
    if (!belongs(pid)) continue;
    usage.ms += ms;
    for (const [thread, count] of waitsOf(pid)) usage.waits.set(thread, count);
  }
  return usage;
}

function waitsOf(pid: number): [thread: string, count: number][] {
  const folder = `/proc/${pid}/task`;
  try {
    return readdirSync(folder).map((thread) => {
      const status = readFileSync(`${folder}/${thread}/status`, 'utf8');
      return [thread, Number(/^voluntary_ctxt_switches:\s*(\d+)/m.exec(status)?.[1])];
    });
  } catch {
    return []; // it, or one of its threads, has ended
  }
}

/** Waits until none is left; gives those that stay longer than `ms`. Each look takes some 10 ms. */
export async function lastingOn(folder: string, ms: number, pauseMs = 20): Promise<number[]> {
  const end = performance.now() + ms;
  for (;;) {
    const pids = processesOn(folder);
    if (pids.length === 0 || performance.now() > end) return pids;
    await sleep(pauseMs);
  }
}

/** Ends every one of them. */
export async function killAllOn(folder: string): Promise<void> {
  for (let pids = processesOn(folder); pids.length; pids = processesOn(folder)) {
    for (const pid of pids) {
      try {
        process.kill(pid, 'SIGKILL');
      } catch (error) {
        if ((error as NodeJS.ErrnoException).code !== 'ESRCH') throw error;
      }
    }
    await sleep(20);
  }
}
