import { execFileSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, readlinkSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';

/**
 * Returns the running processes with this folder in their environment or command line. While any of
 * the `known` ones runs, returns only those, because searching all processes takes long.
 */
function processesOn(folder: string, known: readonly number[] = []): number[] {
  const running = known.length > 0 ? lookFor(folder, known) : [];
  if (running.length > 0) return running;
  const found = lookFor(folder);
  // Look twice: a process that ended during the first search may have started another.
  return found.length > 0 ? found : lookFor(folder);
}

function lookFor(folder: string, pids?: readonly number[]): number[] {
  if (process.platform === 'darwin') return lookForOnMac(folder);
  if (!existsSync('/proc/self/environ')) return [];
  return (pids ?? readdirSync('/proc').map(Number)).filter((pid) => {
    try {
      return pid && describe(pid).includes(folder);
    } catch {
      return false; // it has ended, or belongs to another user
    }
  });
}

/** The longest time that a process is expected to load its program on a busy machine. */
const MS_TO_LOAD = 2000;
const clock = new Int32Array(new SharedArrayBuffer(4));

/** Returns the environment and the command line of a process. Throws if it has ended. */
function describe(pid: number): string {
  const deadline = performance.now() + MS_TO_LOAD;
  for (;;) {
    const read = (file: string) => readFileSync(`/proc/${pid}/${file}`, 'utf8');
    const description = read('environ') + read('cmdline');
    if (description || performance.now() > deadline) return description;
    // Both are empty while a process loads its program, even after `spawn` has returned. They also
    // are for processes that have ended and for those of the kernel, which have no program.
    readlinkSync(`/proc/${pid}/exe`);
    Atomics.wait(clock, 0, 0, 1);
  }
}

function lookForOnMac(folder: string): number[] {
  // "-E" adds the environment to the command line.
  const options = { encoding: 'utf8', maxBuffer: 2 ** 26 } as const;
  const list = execFileSync('ps', ['-axEwwo', 'pid=,command='], options);
  const lines = list.split('\n').filter((line) => line.includes(folder));
  return lines.map((line) => Number.parseInt(line, 10));
}

const TICK_MS = 10;

/** The resources that processes have used since they started. */
export interface Usage {
  /** Their processor time. */
  ms: number;
  /** How often each thread has waited, which is also how often it was woken. */
  waits: Map<string, number>;
}

/** Returns what the processes of this folder, and those that they started, have used so far. */
export function usageOn(folder: string): Usage {
  const roots = new Set(processesOn(folder));
  const all = new Map<number, { parent: number; ms: number }>();
  for (const pid of readdirSync('/proc').map(Number)) {
    try {
      // The name in brackets can contain anything. After it, the 2nd value is the parent, and the
      // 12th and 13th the time.
      const [, facts = ''] = /.*\) (.*)/.exec(readFileSync(`/proc/${pid}/stat`, 'utf8')) ?? [];
      const numbers = facts.split(' ').map(Number);
      const [parent = 0, own = 0, system = 0] = [numbers[1], numbers[11], numbers[12]];
      all.set(pid, { parent, ms: (own + system) * TICK_MS });
    } catch {
      // not a process, or it has ended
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
    return []; // the process or its thread has ended
  }
}

/** Waits until all processes of the folder have ended. Returns those that still run after `ms`. */
export async function remainingOn(folder: string, ms: number, pauseMs = 20): Promise<number[]> {
  const end = performance.now() + ms;
  let pids = processesOn(folder);
  while (pids.length > 0 && performance.now() < end) {
    await sleep(pauseMs);
    pids = processesOn(folder, pids);
  }
  return pids;
}

/** Kills all processes of the folder. */
export async function killAllOn(folder: string): Promise<void> {
  for (let pids = processesOn(folder); pids.length; pids = processesOn(folder, pids)) {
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
